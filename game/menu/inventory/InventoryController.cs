using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>What the player owns, and where it is sold and bought.</summary>
public sealed class InventoryController : TabController<InventoryController>
{
    protected override void OnOpen() { }

    protected override void OnClose() { }
}
