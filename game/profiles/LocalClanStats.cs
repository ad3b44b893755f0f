/*
 * Finds out whether statistics belong to the clan that the player is in, and picks the player's
 * own entry from them. Both lookups first go through IsLocalClan.
 */
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Clan;

/// <summary>The player's own part in the statistics of a clan.</summary>
public static class LocalClanStats
{
    /// <summary>
    /// The order of the conditions matters: GetClan is asked only once the service exists and
    /// reports a clan.
    /// </summary>
    public static bool IsLocalClan(ZenkClanStats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        return ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetClan().Id == stats.ClanId;
    }

    public static ZenkClanMemberStats GetLocalMemberStats(ZenkClanStats stats) =>
        IsLocalClan(stats) ? stats.MembersStats.GetById(LocalId) : throw new InvalidOperationException("Is not local clan");

    /// <summary>Null where the player has no part.</summary>
    internal static ZenkClanMemberStats? FindLocalMemberStats(ZenkClanStats stats) =>
        IsLocalClan(stats) && stats.MembersStats.Contains(LocalId) ? stats.MembersStats.GetById(LocalId) : null;

    /// <summary>
    /// Needs a player service with a player, or it throws; callers reach it only after IsLocalClan
    /// holds.
    /// </summary>
    private static string LocalId => ZenkPlayerService.Instance!.Player!.Id;
}
