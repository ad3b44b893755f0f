/*
 * Maps the kinds offered on the inventory page to tests on an item's definition, and supplies the
 * translated captions of their radio buttons. InventoryTabController fills the group with the
 * enum's values and calls Includes for the items to list.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The filters of the inventory page.</summary>
public enum InventoryFilter
{
    /// <summary>
    /// Has no arm of its own in Includes and reaches the default, which accepts any definition.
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

public static class InventoryFilterExtensions
{
    /// <summary>Boxes, packs and gifts count as cases.</summary>
    public static bool Includes(this InventoryFilter kind, ZenkInventoryItemDefinition definition) =>
        kind switch
        {
            InventoryFilter.Guns => definition.IsHighIdItem() && !definition.IsKnifeSkin(),
            InventoryFilter.Knives => definition.IsKnifeSkin(),
            InventoryFilter.Gloves => definition.IsId3000To3999(),
            InventoryFilter.Stickers => definition.IsId1000To1999(),
            InventoryFilter.Charms => definition.ForwardedIdTest(),
            InventoryFilter.Medals => definition.IsId100To199(),
            InventoryFilter.Cases => definition.IsIdInGroupedRanges(),
            _ => true,
        };
}

public sealed class InventoryFilterGroup : RadioButtonGroup<InventoryFilter>
{
    /// <summary>
    /// The key is built from the member's name, for example "InventoryKinds/Knives". Renaming a
    /// member therefore needs a matching text.
    /// </summary>
    protected override void InitFormatter() => SetFormatter(kind => Texts.Get("InventoryKinds/" + kind));
}
