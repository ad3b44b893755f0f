using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>An item on the crafting page, and whether it is selected.</summary>
public sealed class CraftItem : SelectableItem
{
    public CraftItem(ZenkInventoryItem item, bool selected)
        : base(item) => Selected = selected;
}
