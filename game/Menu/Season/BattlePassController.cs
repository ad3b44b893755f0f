/*
 * Runs the season page, with tabs for rewards and missions and a button that sells the gold pass
 * first and levels once the pass is owned. Open creates the tabs on first use and stops early
 * without a season. OnOpen subscribes to three events and OnClose removes the same handlers. A
 * changed pass, changed season data, bought levels and a finished purchase all lead to
 * RefreshCurrentTab, which updates the button and the open tab.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.GameEvents.Events;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>The page with the season's rewards and missions. Players can buy the gold pass here, and then also levels.</summary>
public sealed class BattlePassController : RootPopupTabController<BattlePassController>
{
    [Field]
    private BattlePassTabBar _tabBar = null!;

    [Field]
    private BattlePassTabController _tabController = null!;

    [Field]
    private BattlePassMissionsTabController _missionsTabController = null!;

    [Field]
    private BattlePassMissionTestTabController _missionsTestTabController = null!;

    [Field]
    private BattlePassBuyLevelsController _buyLevelsController = null!;

    [Field]
    private ButtonEx _buyButton = null!;

    [Field]
    private Label _titleText = null!;

    /// <summary>
    /// True from the start of a gold pass purchase until its callback. Meanwhile, the close button
    /// is ignored.
    /// </summary>
    private bool _purchaseInProgress;
    /// <summary>
    /// Makes sure that the tabs are added only once, although Open runs each time the page is
    /// opened.
    /// </summary>
    private bool _hasTabs;

    /// <summary>
    /// Looks up the instance on each use, so code that can run during shutdown has to ask
    /// HasInstance first.
    /// </summary>
    private static GameEventManager Events => GameEventManager.Instance;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _buyLevelsController.Initialize();
        _buyLevelsController.LevelsBought = RefreshCurrentTab;
        _buyButton.Clicked += OnBuyButton;
    }

    /// <summary>Opens the page. Does nothing if there is no season.</summary>
    public override void Open()
    {
        // Returning before base.Open keeps OnOpen from asking for the definition of a season that
        // doesn't exist.
        if (!Events.HasGameEvent())
            return;
        if (!_hasTabs)
            AddTabs();
        _hasTabs = true;
        base.Open();
    }

    // The tabs can only be created when there is a season.
    private void AddTabs()
    {
        _tabBar.AddProgressTab(_tabController);
        _tabBar.AddMissionsTab(_missionsTabController);
        _tabBar.AddMissionsTestTab(_missionsTestTabController);
        // The test tab is always added, but its button is only visible to testers.
        _tabBar.SetTabButtonVisible(_missionsTestTabController, TesterUtility.IsTester());
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _titleText.Text = Events.GetDefinition().DisplayName;
        _tabBar.Select(_tabController);
        InspectController.Instance!.VisibilityChanged += OnInspectVisibilityChanged;
        UpdateBuyButton();
        SoundManager.Instance.StartBattlePassInspectMusic();
        ZenkGameEventService.Instance!.GamePassChangedEvent.AddListener(OnGamePassChanged);
        Events.Changed += RefreshCurrentTab;
    }

    protected override void OnClose()
    {
        base.OnClose();
        _tabBar.Deselect();
        // The page can close while the game shuts down, when these objects may already be gone, so
        // each unsubscription has its own check.
        if (InspectController.Instance != null)
            InspectController.Instance.VisibilityChanged -= OnInspectVisibilityChanged;
        SoundManager.Instance.StopInspectMusic();
        ZenkGameEventService.Instance?.GamePassChangedEvent.RemoveListener(OnGamePassChanged);
        if (GameEventManager.HasInstance)
            Events.Changed -= RefreshCurrentTab;
    }

    public override void CloseFromButton()
    {
        // Only closing by the button is held back. The page can still be closed in other ways,
        // which is why the purchase callback checks IsOpened.
        if (!_purchaseInProgress)
            base.CloseFromButton();
    }

    private void OnGamePassChanged(GamePassChangedEventArgs _) => RefreshCurrentTab();

    private void RefreshCurrentTab()
    {
        UpdateBuyButton();
        // Only an open tab is refreshed, and the button is updated in any case.
        if (_tabController.IsOpened)
            _tabController.Refresh();
        else if (_missionsTabController.IsOpened)
            _missionsTabController.Refresh();
    }

    private void UpdateBuyButton()
    {
        _buyButton.Label!.Text = Events.IsGoldPassOwned() ? Texts.Get("BattlePass/GetLevels") : Texts.Get("Common/Buy") + " Gold Pass";
        // Disabled only when the pass is owned and the highest level is reached. Without the pass
        // it stays enabled at any level, because the pass itself can still be bought.
        _buyButton.Interactable = !Events.IsGoldPassOwned() || !Events.IsMaxLevel();
    }

    /// <summary>Hides the page while an item is inspected.</summary>
    private void OnInspectVisibilityChanged(bool visible)
    {
        // Switches off the scene object without closing the page, so the handler stays subscribed
        // and can bring the page back when the inspection ends.
        SceneObject.SetActive(!visible);
        if (!visible)
            SwitchScene(true);
    }

    private void OnBuyButton()
    {
        // This check comes before both kinds of purchase, so neither levels nor the pass are
        // offered while purchases are unavailable.
        if (!InAppManager.Instance.CheckAvailable())
            return;
        if (Events.IsGoldPassOwned())
        {
            _buyLevelsController.OpenFrom(this);
            return;
        }
        // Set before Buy, so that a callback that runs at once still clears it afterwards.
        _purchaseInProgress = true;
        PurchaseWithDialogs.Buy(
            ProductIds.GoldPass,
            isBought =>
            {
                // Cleared whether or not the purchase succeeded, or the close button would stay
                // blocked. If the page was closed meanwhile, no refresh is needed, because OnOpen
                // updates the button.
                _purchaseInProgress = false;
                if (isBought && IsOpened)
                    RefreshCurrentTab();
            },
            AnalyticsEvents.SendGoldPurchaseError
        );
    }
}

/// <summary>
/// Ties each button of the layout to the tab it opens. Callers pass only the tab, so the buttons
/// stay private.
/// </summary>
public sealed class BattlePassTabBar : TabBar
{
    [Field]
    private TabButton _progressTabButton = null!;

    [Field]
    private TabButton _missionsTabButton = null!;

    [Field]
    private TabButton _missionsTestTabButton = null!;

    public void AddProgressTab(ITabController tab) => Add(_progressTabButton, tab);

    public void AddMissionsTab(ITabController tab) => Add(_missionsTabButton, tab);

    public void AddMissionsTestTab(ITabController tab) => Add(_missionsTestTabButton, tab);
}
