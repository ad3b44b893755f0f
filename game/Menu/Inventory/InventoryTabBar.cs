/*
 * Connects the three buttons of the inventory page to their tabs. InventoryController calls the
 * setters once, while it initializes, before any tab is selected.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory;

public sealed class InventoryTabBar : TabBar
{
    [Field]
    private TabButton _inventoryButton = null!;

    [Field]
    private TabButton _shopButton = null!;

    [Field]
    private TabButton _marketPlaceButton = null!;

    public void SetInventoryTab(InventoryTabController tab) => Add(_inventoryButton, tab);

    public void SetShopTab(ITabController tab) => Add(_shopButton, tab);

    public void SetMarketplaceTab(ITabController tab) => Add(_marketPlaceButton, tab);
}
