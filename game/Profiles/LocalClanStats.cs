using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Clan;

/// <summary>Finds the local player's own part of their clan's statistics.</summary>
public static class LocalClanStats
{
    public static bool IsLocalClan(ZenkClanStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        return ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetClan().Id == stats.ClanId;
    }

    public static ZenkClanMemberStats GetLocalMemberStats(ZenkClanStats stats) =>
        IsLocalClan(stats) ? stats.MembersStats.GetById(LocalId) : throw new InvalidOperationException("Is not local clan");

    /// <summary>Returns null if the statistics are from another clan, or if they don't contain the player.</summary>
    internal static ZenkClanMemberStats? FindLocalMemberStats(ZenkClanStats stats) =>
        IsLocalClan(stats) && stats.MembersStats.Contains(LocalId) ? stats.MembersStats.GetById(LocalId) : null;

    private static string LocalId => ZenkPlayerService.Instance!.Player!.Id;
}
