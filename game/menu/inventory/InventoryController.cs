/*
 * Sets up the screens around the inventory once and then switches between three tabs: inventory,
 * shop and marketplace. Initialization prepares the previews and the dialogs, starts loading the
 * inspection scene, hands the tabs to the tab bar and subscribes to the two inventory events that
 * announce a changed notification count. Opening the page and selecting it again both lead to the
 * inventory tab, and closing it deselects the current one.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>What the player owns, and where it is sold and bought.</summary>
public sealed class InventoryController : TabController<InventoryController>, IReselectableTab
{
    [Field]
    private InventoryTabBar _tabBar = null!;

    [Field]
    private InventoryTabController _inventoryTabController = null!;

    [Field]
    private ShopMainTabController _shopTabController = null!;

    [Field]
    private MarketplaceTabController _marketplaceTabController = null!;

    [Field]
    private BuyCaseController _buyCaseController = null!;

    [Field]
    private CraftController _craftController = null!;

    [Field]
    private GoldCurrencyController _goldCurrencyController = null!;

    [Field]
    private CoinCurrencyController _coinCurrencyController = null!;

    [Field]
    private OpenGiftController _openGiftController = null!;

    [Field]
    private SelectController _selectController = null!;

    [Field]
    private OpenCaseController _openCaseController = null!;

    /// <summary>How many of the player's items are new.</summary>
    public override int NotificationCount => InventoryManager.Instance.GetNewItemsCount();

    protected override void OnInitialize()
    {
        base.OnInitialize();
        PreparePreviews();
        _buyCaseController.Initialize();
        _goldCurrencyController.Initialize();
        _coinCurrencyController.Initialize();
        _craftController.Initialize();
        _openGiftController.Initialize();
        _selectController.Initialize();
        _openCaseController.Initialize();
        // Not waited for: the inspection screen may still be uninitialized when this method
        // returns.
        CoroutineRunner.Instance.StartRoutine(LoadInspectScene());
        _tabBar.SetInventoryTab(_inventoryTabController);
        _tabBar.SetShopTab(_shopTabController);
        _tabBar.SetMarketplaceTab(_marketplaceTabController);
        // Both handlers are removed in OnDestroyed; otherwise the manager would keep this
        // controller reachable and go on calling it after its end.
        InventoryManager.Instance.NewItemsChanged += RaiseNotificationCountChanged;
        InventoryManager.Instance.InventoryUpdated += RaiseNotificationCountChanged;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!InventoryManager.HasInstance)
            return;
        InventoryManager.Instance.NewItemsChanged -= RaiseNotificationCountChanged;
        InventoryManager.Instance.InventoryUpdated -= RaiseNotificationCountChanged;
    }

    /// <summary>Items are looked at in a scene of their own, with a light of its own.</summary>
    private static IEnumerator LoadInspectScene()
    {
        // A scene that is already there is used as it is, since loading it again would add a
        // second InspectController. Additive loading keeps the menu's scene.
        if (!Scenes.IsLoaded("Inspect"))
            yield return Scenes.Load("Inspect", additive: true);
        // The search includes inactive objects, so the controller is found even if its object is
        // switched off.
        Scenes.FindFirst<InspectController>(inactive: true)!.Initialize();
    }

    private static void PreparePreviews()
    {
        // Set before the previews are prepared, so that the choice already holds for them. A
        // device with little memory gets false.
        InventoryPreviewManager.Instance.UseHdPreviews = !DeviceInfo.IsLowMemoryDevice;
        InventoryPreviewManager.Instance.PreparePreviews();
    }

    protected override void OnOpen() => ShowInventoryTab();

    protected override void OnClose() => _tabBar.Deselect();

    public void OnReselected() => ShowInventoryTab();

    public void ShowShopEvents()
    {
        // The shop is selected first, so that its events are opened inside the visible tab.
        _tabBar.Select(_shopTabController);
        _shopTabController.ShowEventsTab();
    }

    public void ShowInventoryTab() => _tabBar.Select(_inventoryTabController);
}
