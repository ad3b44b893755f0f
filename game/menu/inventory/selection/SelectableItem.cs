using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory.ItemSelect;

/// <summary>One row of the selection screen.</summary>
public sealed class SelectableItem(ZenkInventoryItem item)
{
    public ZenkInventoryItem Item { get; } = item;
    public bool Selected { get; set; }
}
