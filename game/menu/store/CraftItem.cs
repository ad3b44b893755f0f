using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>An item that may be given away for a new one.</summary>
public sealed class CraftItem(ZenkInventoryItem item, bool selected)
{
    public ZenkInventoryItem Item { get; } = item;
    public bool Selected { get; set; } = selected;
}
