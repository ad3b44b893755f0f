using Korvanth.Zenk.Api;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The flags that the backend stores for a player's item: equipped for one team or both, and seen.</summary>
public static class InventoryItemFlags
{
    public static int ToggleEquipped(int flags) => flags ^ ItemKeys.Equipped;

    public static bool IsEquipped(int flags) => (flags & ItemKeys.Equipped) != 0;

    /// <summary>Marks the item as equipped for a team. This replaces the flag for both teams.</summary>
    public static int SetEquipped(int flags, Team team) => flags & ~ItemKeys.Equipped | MarksOf(team);

    /// <param name="team">None checks for both teams.</param>
    public static bool IsEquippedForTeam(int flags, Team team) => IsEquipped(flags) || (flags & MarksOf(team)) == MarksOf(team);

    public static int ClearEquipped(int flags, Team team) => flags & ~(ItemKeys.Equipped | MarksOf(team));

    public static bool IsNew(int flags) => (flags & ItemKeys.Seen) == 0;

    public static int ToggleSeen(int flags) => flags ^ ItemKeys.Seen;

    private static int MarksOf(Team team) =>
        team switch
        {
            Team.None => ItemKeys.EquippedByCt | ItemKeys.EquippedByTr,
            Team.Ct => ItemKeys.EquippedByCt,
            Team.Tr => ItemKeys.EquippedByTr,
            _ => throw new ArgumentException($"Unsupported team {team}"),
        };
}
