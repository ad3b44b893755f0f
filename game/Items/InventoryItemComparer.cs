using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Compares items by their value to the player. Lists sort descending, so the best items come first.</summary>
/// <param name="flaggedFirst">Puts new items before all others.</param>
public sealed class InventoryItemComparer(bool flaggedFirst) : IComparer<ZenkInventoryItem>
{
    private static readonly CategoryOrder _inventoryOrder = new()
    {
        Ids500 = 11,
        Ids301 = 10,
        Ids700And900 = 9,
        Ids401 = 8,
        Ids3000 = 7,
        KnifeSkins = 6,
        Charms = 5,
        WeaponSkins = 4,
        Ids1000 = 3,
        Ids100 = 2,
        Ids800 = 1,
    };

    public int Compare(ZenkInventoryItem? a, ZenkInventoryItem? b)
    {
        if (a == null || b == null)
            return (a != null).CompareTo(b != null);
        if (flaggedFirst && a.TestItemFlags() != b.TestItemFlags())
            return a.TestItemFlags().CompareTo(b.TestItemFlags());
        return CompareDefinitions(a.Definition!, b.Definition!, _inventoryOrder);
    }

    /// <summary>
    /// Compares by kind, rarity, kill counter, weapon and name. The order of names is reversed, because lists sort descending.
    /// </summary>
    public static int CompareDefinitions(ZenkInventoryItemDefinition a, ZenkInventoryItemDefinition b, CategoryOrder order)
    {
        if (a.SelectByIdCategory(order).CompareTo(b.SelectByIdCategory(order)) is var byKind and not 0)
            return byKind;
        if (a.GetSkinValue().CompareTo(b.GetSkinValue()) is var byRarity and not 0)
            return byRarity;
        if (a.InventoryTestById().CompareTo(b.InventoryTestById()) is var byCounter and not 0)
            return byCounter;
        if (a.IsHighIdItem() && b.IsHighIdItem() && WeaponOf(a).CompareTo(WeaponOf(b)) is var byWeapon and not 0)
            return byWeapon;
        return string.CompareOrdinal(b.DisplayName, a.DisplayName);
    }

    private static WeaponId WeaponOf(ZenkInventoryItemDefinition skin) => InventoryManager.Instance.GetSkinDefinition(skin.Id).WeaponId;
}

/// <summary>A rank for each kind of item. The properties are named after the kinds' definition ids.</summary>
public readonly record struct CategoryOrder
{
    public int Ids3000 { get; init; }
    public int KnifeSkins { get; init; }
    public int WeaponSkins { get; init; }
    public int Ids1000 { get; init; }
    public int Ids100 { get; init; }
    public int Ids800 { get; init; }
    public int Ids500 { get; init; }
    public int Ids301 { get; init; }
    public int Ids700And900 { get; init; }
    public int Ids401 { get; init; }
    public int Charms { get; init; }
}
