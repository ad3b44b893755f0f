/*
 * Names the integer statistics of a clan and of its members, and reads them through GetIntStat.
 * Clan keys go with ZenkClanStats and member keys with ZenkClanMemberStats. Level and progress are
 * not read from keys of their own but computed from the clan's experience and the level size that
 * ClanProfileManager gives.
 */
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Clan;

/// <summary>The keys of the statistics of clans and their members. Only room servers change these statistics.</summary>
public static class ClanStatKeys
{
    /// <summary>
    /// The text is the name under which the value is looked up, so changing it here alone makes the
    /// getter ask for a different statistic.
    /// </summary>
    public const string CurrentMmr = "clan_ranked_current_mmr";
    public const string Rank = "clan_ranked_rank";
    public const string BestRank = "clan_ranked_best_rank";
    public const string PlayedMatches = "clan_ranked_played_matches";
    public const string WonMatches = "clan_ranked_won_match_count";
    public const string CalibrationMatches = "clan_ranked_calibration_match_count";
    public const string Xp = "clan_ranked_xp";
    public const string MemberXp = "clan_member_ranked_xp";
    public const string MemberPlayedMatches = "clan_member_ranked_played_matches";
    public const string MemberWonMatches = "clan_member_ranked_won_match_count";
    public const string MemberLastMatchStatus = "clan_member_ranked_last_match_status";
    public const string MemberLastMatchStartTime = "clan_member_ranked_last_match_start_time";

    /// <summary>
    /// Looked up anew at each use, so ClanProfileManager must exist before a level is asked for. It
    /// is a divisor in GetLevel and GetLevelProgressXp, and 0 would throw there.
    /// </summary>
    private static int XpPerLevel => ClanProfileManager.Instance.XpPerLevel;

    public static int GetCurrentMmr(ZenkClanStats stats) => stats.GetIntStat(CurrentMmr);

    /// <summary>−1 if the clan has no rank yet.</summary>
    public static int GetRankedRank(ZenkClanStats stats) => stats.GetIntStat(Rank);

    public static int GetBestRank(ZenkClanStats stats) => stats.GetIntStat(BestRank);

    public static int GetPlayedMatches(ZenkClanStats stats) => stats.GetIntStat(PlayedMatches);

    public static int GetWonMatches(ZenkClanStats stats) => stats.GetIntStat(WonMatches);

    public static int GetCalibrationMatches(ZenkClanStats stats) => stats.GetIntStat(CalibrationMatches);

    public static int GetXp(ZenkClanStats stats) => stats.GetIntStat(Xp);

    /// <summary>The first level is 1.</summary>
    public static int GetLevel(ZenkClanStats stats) => GetXp(stats) / XpPerLevel + 1;

    /// <summary>
    /// The remainder of the division in GetLevel, so the two belong together: with 1000000 per
    /// level, 2350000 experience is level 3 with 350000 of progress. It starts again from 0 at each
    /// level.
    /// </summary>
    public static int GetLevelProgressXp(ZenkClanStats stats) => GetXp(stats) % XpPerLevel;

    public static int GetMemberXp(ZenkClanMemberStats stats) => stats.GetIntStat(MemberXp);

    public static int GetMemberPlayedMatches(ZenkClanMemberStats stats) => stats.GetIntStat(MemberPlayedMatches);

    public static int GetMemberWonMatches(ZenkClanMemberStats stats) => stats.GetIntStat(MemberWonMatches);

    /// <summary>True if the member can still rejoin their last match.</summary>
    public static bool IsMemberInMatch(ZenkClanMemberStats stats) => stats.GetIntStat(MemberLastMatchStatus) == 1;

    /// <summary>In Unix seconds.</summary>
    public static long GetMemberLastMatchStartTime(ZenkClanMemberStats stats) => stats.GetIntStat(MemberLastMatchStartTime);

    /// <summary>Returns the part of won matches, in percent.</summary>
    public static int GetWinRate(int won, int played) => played < 1 ? 0 : won * 100 / played;
}
