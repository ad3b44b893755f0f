/*
 * Takes the menu from the splash screen to usable tabs. OnCreated blocks clicks, and OnStarted
 * starts LoadScreens, which loads the tabs and dialogs inactive before it subscribes to the
 * ZenkManager's events and initializes it. From then on those events lead: OnConnected sets the
 * menu up the first time and refreshes it later, a lost connection brings the splash screen back,
 * and signing out reloads the scene. _isInitialized belongs to one controller while _hasStarted is
 * static, so a reloaded menu is set up again but is no longer a first start.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main;

/// <summary>The menu's root: it loads all screens, connects, and then lets the player in.</summary>
public sealed class MainController : Component
{
    private static readonly PerApp<MainController?> _instance = new();
    private static readonly PerApp<bool> _hasStarted = new();
    private const string SceneName = "Main";

    /// <summary>The whole menu takes no clicks until it is ready.</summary>
    [Field]
    private CanvasGroup _canvasGroup = null!;

    [Field]
    private ZenkManager _zenkManager = null!;

    [Field]
    private SplashScreen _splashScreen = null!;

    [Field]
    private Transform _contentTransform = null!;

    [Field]
    private Sidebar _sidebar = null!;

    /// <summary>The balance, on every page.</summary>
    [Field]
    private CurrencyController _currencyController = null!;

    [Field]
    private MarketplaceNotificationView _marketplaceNotificationView = null!;

    /// <summary>
    /// Filled by LoadDialog while loading; SetUpTabs initializes them in the same order once there
    /// is a connection.
    /// </summary>
    private readonly List<Controller> _dialogs = [];
    private PlayController _play = null!;
    private ProfileController _profile = null!;
    private InventoryController _inventory = null!;
    private ClanController _clan = null!;
    private FriendsController _friends = null!;
    private SettingsController _settings = null!;
    private ChatController _chat = null!;
    /// <summary>
    /// Turns true only after the tabs and the marketplace listener are set up; until then
    /// OnConnected chooses Initialize over Refresh.
    /// </summary>
    private bool _isInitialized;

    public static MainController? Instance => _instance.Value;

    /// <summary>Until the menu has been ready once since the program began.</summary>
    public static bool FirstStart => !_hasStarted.Value;

    protected override void OnCreated()
    {
        EngineLog.Info($"Version: {ApplicationManager.Version}, Build: {ApplicationManager.BuildNumber}");
        EngineLog.Info($"IsLowEndDevice:{DeviceInfo.IsLowMemoryDevice}");
        _canvasGroup.BlocksPointer = false;
        _splashScreen.Show();
        _instance.Value = this;
    }

    protected override void OnStarted()
    {
        // Screens ask for actions while they are made.
        MenuActionScreens.Register();
        StartRoutine(LoadScreens());
        Device.KeepAwake(true);
    }

    protected override void OnDestroyed()
    {
        // If another controller has already registered itself, its entry must stay.
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
        // Otherwise the service would keep a reference to this controller and call it after its
        // end. The service can be missing here, for example when the menu goes before it has
        // connected.
        ZenkMarketplaceService.Instance?.PlayerRequestClosedEvent.RemoveListener(OnPlayerRequestClosed);
    }

    private IEnumerator LoadScreens()
    {
        _splashScreen.SetProgressText(Texts.Get("LevelLoadingView/Loading"));
        var loader = new SceneObject(nameof(ScreenLoader)).AddComponent<ScreenLoader>();
        foreach (
            var scene in (string[])
                [
                    "PlayController",
                    "ProfileController",
                    "InventoryController",
                    "Clan",
                    "FriendsController",
                    "Settings",
                    "MessagesController",
                ]
        )
            yield return loader.Load<Controller>(scene);
        // SetUpTabs hands these fields to the sidebar, so they must be filled before a connection
        // can be reported.
        _play = loader.Take<PlayController>(_contentTransform, active: false);
        _profile = loader.Take<ProfileController>(_contentTransform, active: false);
        _inventory = loader.Take<InventoryController>(_contentTransform, active: false);
        _clan = loader.Take<ClanController>(_contentTransform, active: false);
        _friends = loader.Take<FriendsController>(_contentTransform, active: false);
        _settings = loader.Take<SettingsController>(_contentTransform, active: false);
        _chat = loader.Take<ChatController>(_contentTransform, active: false);
        loader.TakeAll<Controller>(_contentTransform, active: false);

        yield return LoadDialog<MatchPreviewController>(loader, "MatchPreview");
        yield return LoadDialog<RateGameDialog>(loader, "RateGame");
        yield return LoadDialog<SeasonRewardDialog>(loader, "BattlePassReward");
        yield return LoadDialog<SpecialOfferDialog>(loader, "SpecialOffer");
        yield return LoadDialog<GameModeSelectController>(loader, "GameModeSelect");
        yield return LoadDialog<RankedConfirmationDialog>(loader, "RankedConfirmation");
        yield return LoadDialog<RegionSelectController>(loader, "RegionSelect");
        yield return LoadDialog<FriendProfileController>(loader, "FriendProfileController");
        yield return LoadDialog<ClanProfileController>(loader, "ClanProfileController");

        // Subscribed only now, when all screens are loaded: an earlier connection would reach
        // Initialize while fields are still null. Initialize comes after the subscriptions, so
        // that none of its events is missed.
        _zenkManager.Connected += OnConnected;
        _zenkManager.Reconnected += OnConnected;
        _zenkManager.ConnectionLost += OnConnectionLost;
        _zenkManager.SignedOut += ReloadMainScene;
        _zenkManager.Initialize();
    }

    /// <summary>
    /// T names the concrete screen for the loader, while the list keeps it as a plain Controller.
    /// The dialog is not initialized yet.
    /// </summary>
    private IEnumerator LoadDialog<T>(ScreenLoader loader, string scene)
        where T : Controller
    {
        yield return loader.Load<T>(scene);
        _dialogs.Add(loader.Take<T>(_contentTransform, active: false));
    }

    /// <summary>For the first time, or again: then the open tab loads its data anew.</summary>
    private void OnConnected()
    {
        try
        {
            if (_isInitialized)
                Refresh();
            else
                Initialize();
            // Reached only when the set-up or refresh went through. If it throws, the splash
            // screen stays and, on a first connection, clicks stay blocked.
            _canvasGroup.BlocksPointer = true;
            _splashScreen.Hide();
        }
        catch (Exception failure)
        {
            // The statistics get only the exception's type; the message and the cause travel on in
            // the exception thrown next.
            AnalyticsEvents.SendMainError(failure.GetType().Name);
            throw new InvalidOperationException($"MainInitError: {failure.Message}", failure);
        }
    }

    private void Refresh()
    {
        // Without an open tab there is nothing to reload. The tab is kept in a local, because
        // Deselect may change CurrentTab.
        if (_sidebar.CurrentTab is not { } tab)
            return;
        _sidebar.Deselect();
        _sidebar.Select(tab);
    }

    private void OnPlayerRequestClosed(PlayerRequestClosedEventArgs e) => _marketplaceNotificationView.Show(e.Request);

    /// <summary>
    /// It stays until a reconnection reaches OnConnected, which hides it.
    /// </summary>
    private void OnConnectionLost() => _splashScreen.Show();

    private void ReloadMainScene()
    {
        // Done before the scene is replaced; the new scene's controller then begins again at
        // OnCreated, with _isInitialized false.
        Managers.DestroyPlayers();
        Scenes.Load(SceneName, additive: false);
    }

    private void Initialize()
    {
        // FirstStart is the opposite of _hasStarted, so it must be read before the next line sets
        // that. The other way round, Create would get false even on the first start.
        Managers.Create(FirstStart);
        _hasStarted.Value = true;
        // Ends the KeepAwake(true) of OnStarted, which covered the loading and connecting.
        Device.KeepAwake(false);
        _currencyController.Initialize();
        _currencyController.Open();
        SetUpTabs();
        ZenkMarketplaceService.Instance!.PlayerRequestClosedEvent.AddListener(OnPlayerRequestClosed);
        _isInitialized = true;
        // Nobody waits for this task: the pictures are drawn while the menu is already in use.
        _ = PeoplePictures.GiveIfWanted();
    }

    private void SetUpTabs()
    {
        _sidebar.AddPlayTab(_play);
        _sidebar.AddProfileTab(_profile);
        _sidebar.AddInventoryTab(_inventory);
        _sidebar.AddClanTab(_clan);
        _sidebar.AddFriendsTab(_friends);
        _sidebar.AddSettingsTab(_settings);
        _sidebar.AddMessagesTab(_chat);
        // Before the first tab is selected, so that the dialogs are ready when that tab opens.
        foreach (var dialog in _dialogs)
            dialog.Initialize();
        _sidebar.Select(_play);
    }
}
