using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory.ItemSelect;

/// <summary>An item on the selection screen, and whether it is selected.</summary>
public class SelectableItem(ZenkInventoryItem item)
{
    public ZenkInventoryItem Item { get; } = item;
    public bool Selected { get; set; }
}
