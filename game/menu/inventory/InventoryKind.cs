/*
 * Decides which item definitions each inventory filter lets through, and labels the filter buttons
 * with localized texts.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The filters of the inventory page.</summary>
public enum InventoryKind
{
    /// <summary>
    /// Has no case in Includes and falls to the default, which accepts everything, as would a new
    /// value without a case.
    /// </summary>
    All,
    Guns,
    Knives,
    Gloves,
    Stickers,
    Charms,
    Medals,
    Cases,
}

/// <summary>
/// Guns and Knives cannot overlap, because Guns refuses whatever IsKnifeSkin accepts.
/// </summary>
public static class InventoryKindExtensions
{
    /// <summary>Boxes, packs and gifts count as cases.</summary>
    public static bool Includes(this InventoryKind kind, ZenkInventoryItemDefinition definition) =>
        kind switch
        {
            InventoryKind.Guns => definition.IsHighIdItem() && !definition.IsKnifeSkin(),
            InventoryKind.Knives => definition.IsKnifeSkin(),
            InventoryKind.Gloves => definition.IsId3000To3999(),
            InventoryKind.Stickers => definition.IsId1000To1999(),
            InventoryKind.Charms => definition.ForwardedIdTest(),
            InventoryKind.Medals => definition.IsId100To199(),
            InventoryKind.Cases => definition.IsIdInGroupedRanges(),
            _ => true,
        };
}

public sealed class InventoryKindGroup : RadioButtonGroup<InventoryKind>
{
    /// <summary>
    /// The key contains the value's name, as in "InventoryKinds/Guns", so renaming a value changes
    /// the text it looks up.
    /// </summary>
    protected override void InitFormatter() => SetFormatter(kind => Texts.Get("InventoryKinds/" + kind));
}
