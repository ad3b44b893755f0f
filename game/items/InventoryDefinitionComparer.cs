/*
 * Orders item definitions by ascending skin value and, only on a tie, asks InventoryManager
 * whether each is a knife.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>By rarity; a knife comes after the other skins of its rarity.</summary>
public sealed class InventoryDefinitionComparer : IComparer<ZenkInventoryItemDefinition>
{
    public int Compare(ZenkInventoryItemDefinition? a, ZenkInventoryItemDefinition? b)
    {
        // A null sorts before a definition, since false compares below true, and two nulls are
        // equal.
        if (a == null || b == null)
            return (a != null).CompareTo(b != null);
        return a.GetSkinValue().CompareTo(b.GetSkinValue()) is var byRarity and not 0 ? byRarity : IsKnife(a).CompareTo(IsKnife(b));
    }

    private static bool IsKnife(ZenkInventoryItemDefinition skin) =>
        InventoryManager.Instance.GetSkinDefinition(skin.Id).WeaponId.IsKnife();
}
