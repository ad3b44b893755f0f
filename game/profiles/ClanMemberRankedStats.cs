using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Profile;

/// <summary>Where a clan's member stands in the clan's ranked matches. Only the room server writes these statistics.</summary>
public static class ClanMemberRankedStats
{
    private const string LastMatchStatus = "clan_member_ranked_last_match_status";
    private const string LastMatchStartTime = "clan_member_ranked_last_match_start_time";

    /// <summary>The signed-in player's; null without a clan.</summary>
    public static ZenkClanMemberStats? Own =>
        ZenkClanStatsService.Instance?.Stats is { } clan
        && ZenkPlayerService.Instance!.Player!.Id is var id
        && clan.MembersStats.Contains(id)
            ? clan.MembersStats.GetById(id)
            : null;

    extension(ZenkClanMemberStats stats)
    {
        /// <summary>The member can still return to their last match.</summary>
        public bool IsLastMatchRunning() => stats.GetIntStat(LastMatchStatus) == 1;

        /// <summary>Unix seconds.</summary>
        public long GetLastMatchStartTime() => stats.GetIntStat(LastMatchStartTime);
    }
}
