/*
 * Hosts the inventory, shop and marketplace tabs and sets up the screens used from them.
 * OnInitialize prepares the previews, initializes the sub-controllers, hands the three tabs to the
 * tab bar, starts loading two further scenes and then listens to InventoryManager. Opening or
 * reselecting the page goes through ShowInventoryTab, and closing it deselects the tab. The
 * subscriptions last from OnInitialize until OnDestroyed, so the notification count stays current
 * while the page is closed.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The page with the player's inventory, the shop and the marketplace.</summary>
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
    private OpenCaseController _openCaseController = null!;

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

    /// <summary>The number of new items.</summary>
    public override int NotificationCount => InventoryManager.Instance.GetNewItemsCount();

    protected override void OnInitialize()
    {
        base.OnInitialize();
        PreparePreviews();
        _openCaseController.Initialize();
        _buyCaseController.Initialize();
        _goldCurrencyController.Initialize();
        _coinCurrencyController.Initialize();
        _craftController.Initialize();
        _openGiftController.Initialize();
        _selectController.Initialize();
        _tabBar.SetInventoryTab(_inventoryTabController);
        _tabBar.SetShopTab(_shopTabController);
        _tabBar.SetMarketplaceTab(_marketplaceTabController);
        // Use the runner, because routines of this page stop while it is hidden.
        CoroutineRunner.Instance.StartRoutine(LoadScreen<InspectController>("Inspect"));
        // OnInitialize does not wait for either scene. The two screens become usable at some later
        // time, when their routines reach Initialize.
        CoroutineRunner.Instance.StartRoutine(LoadScreen<BattlePassController>("BattlePass"));
        // Both events can change GetNewItemsCount, from which NotificationCount is read.
        // OnDestroyed has to remove the same two handlers.
        InventoryManager.Instance.NewItemsChanged += RaiseNotificationCountChanged;
        InventoryManager.Instance.InventoryUpdated += RaiseNotificationCountChanged;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The manager may be gone before this page when the game shuts down. Then there is nothing
        // left to unsubscribe from.
        if (!InventoryManager.HasInstance)
            return;
        InventoryManager.Instance.NewItemsChanged -= RaiseNotificationCountChanged;
        InventoryManager.Instance.InventoryUpdated -= RaiseNotificationCountChanged;
    }

    private static IEnumerator LoadScreen<T>(string scene)
        where T : Controller
    {
        // Additive loading keeps the menu's own scene loaded. The search below can find the screen
        // only after this step has finished.
        yield return Scenes.Load(scene, additive: true);
        // The menu may have been closed meanwhile.
        var screen = Scenes.FindFirst<T>(inactive: true);
        if (screen == null)
            yield break;
        // The content keeps the screen inactive, so that it is not visible before it is initialized.
        screen.SceneObject.SetActive(true);
        // The object is activated first and initialized right after it, with no yield between, so
        // no frame is drawn with an uninitialized screen.
        screen.Initialize();
    }

    private static void PreparePreviews()
    {
        // The quality has to be chosen before PreparePreviews runs. Devices with little memory do
        // without HD previews.
        InventoryPreviewManager.Instance.UseHdPreviews = !DeviceInfo.IsLowMemoryDevice;
        InventoryPreviewManager.Instance.PreparePreviews();
    }

    protected override void OnOpen() => ShowInventoryTab();

    protected override void OnClose() => _tabBar.Deselect();

    public void OnReselected() => ShowInventoryTab();

    public void ShowShopEvents()
    {
        // The shop tab is selected first, so that its events tab is opened inside a visible shop.
        _tabBar.Select(_shopTabController);
        _shopTabController.ShowEventsTab();
    }

    public void ShowInventoryTab() => _tabBar.Select(_inventoryTabController);

    /// <summary>Shows an item that the player has just got, whatever they were looking for before.</summary>
    public void ShowNewItem()
    {
        // The filter is reset before the tab is selected. If the tab was closed, its list is then
        // built once, with the new filter.
        _inventoryTabController.ResetFilter();
        ShowInventoryTab();
    }
}
