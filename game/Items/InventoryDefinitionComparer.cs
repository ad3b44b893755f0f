/*
 * Orders definitions by ascending rarity, then guns before knives. It is meant for skins only,
 * because a tie in rarity looks up the skin by its id.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Sorts skins by rarity. Within a rarity, knives come last.</summary>
public sealed class InventoryDefinitionComparer : IComparer<ZenkInventoryItemDefinition>
{
    public int Compare(ZenkInventoryItemDefinition? a, ZenkInventoryItemDefinition? b)
    {
        // Null sorts before any definition, and two nulls are equal.
        if (a == null || b == null)
            return (a != null).CompareTo(b != null);
        return a.GetSkinValue().CompareTo(b.GetSkinValue()) is var byRarity and not 0 ? byRarity : IsKnife(a).CompareTo(IsKnife(b));
    }

    private static bool IsKnife(ZenkInventoryItemDefinition skin) =>
        InventoryManager.Instance.GetSkinDefinition(skin.Id).WeaponId.IsKnife();
}
