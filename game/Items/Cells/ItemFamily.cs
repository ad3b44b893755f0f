using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>The line above an item's name. It is the weapon of a skin, or the kind of any other item.</summary>
public static class ItemFamily
{
    public static string Of(ZenkInventoryItemDefinition definition) =>
        WeaponOf(definition) is { } weapon ? weapon.DisplayName : Texts.Get("ItemKinds/" + KindOf(definition));

    /// <summary>Returns the item's name without the weapon, which the line above already shows.</summary>
    public static string NameWithin(ZenkInventoryItemDefinition definition) =>
        WeaponOf(definition) is { } weapon && definition.DisplayName.StartsWith(weapon.DisplayName + " ")
            ? definition.DisplayName[(weapon.DisplayName.Length + 1)..]
            : definition.DisplayName;

    private static WeaponParameters? WeaponOf(ZenkInventoryItemDefinition definition) =>
        InventoryManager.Instance.IsSkin(definition)
            ? InventoryManager.Instance.GetWeaponParameters(InventoryManager.Instance.GetSkinDefinition(definition.Id).WeaponId)
            : null;

    private static string KindOf(ZenkInventoryItemDefinition definition) =>
        InventoryManager.Instance.GetDefinition(definition.Id) switch
        {
            CaseDefinition { IsBox: true } => "Box",
            var kind => kind.GetType().Name.Replace("Definition", ""),
        };
}
