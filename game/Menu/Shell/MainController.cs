/*
 * Starts the menu, carries it through lost connections and reloads the scene when it can't go on.
 * LoadScreens loads the pages and dialogs while ZenkManager signs in, and OnConnected goes on when
 * both are done. Its first pass runs Initialize, which creates the managers and tabs; later passes
 * just refresh. Uncover then removes the splash screen and starts LevelPreparation. What must
 * outlast a reload of the scene is kept in static fields, the rest in instance fields that begin
 * anew with the next menu.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop.Buildings;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main;

/// <summary>The root of the menu. It loads all screens, connects to the backend and then shows the menu.</summary>
public sealed class MainController : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(MainController));
    private static readonly PerApp<MainController?> _instance = new();
    /// <summary>
    /// Static, so it stays set when the scene is reloaded, for example after signing out.
    /// </summary>
    private static readonly PerApp<bool> _hasStarted = new();
    /// <summary>
    /// Keeps the warning about the refused folder from coming back after a reconnect or a reload.
    /// </summary>
    private static readonly PerApp<bool> _isWarned = new();

    public const string SceneName = "Main";
    /// <summary>
    /// Uncover adds this to the unscaled time, so a terrace that doesn't finish can't hold up the
    /// menu for good.
    /// </summary>
    private const float LongestWaitForTerrace = 5;

    /// <summary>Blocks all clicks until the menu is ready.</summary>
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

    /// <summary>Blurs the terrace behind a page, so that the page is easy to read.</summary>
    [Field]
    private SceneObject _backdrop = null!;

    [Field]
    private PrivacyPoliceDialog _privacyPoliceDialog = null!;

    [Field]
    private LobbyInviteDialog _lobbyInviteDialog = null!;

    /// <summary>The player's balance. It is shown on every page.</summary>
    [Field]
    private CurrencyController _currencyController = null!;

    [Field]
    private MarketplaceNotificationView _marketplaceNotificationView = null!;

    /// <summary>
    /// Filled while the screens load. The dialogs are initialized later, in SetUpTabs, when the
    /// managers exist.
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
    /// Set at the end of LoadScreens. Until then OnConnected merely remembers the sign-in.
    /// </summary>
    private bool _areScreensLoaded;
    /// <summary>
    /// Remembers a sign-in that came before the screens were loaded. A lost connection clears it.
    /// </summary>
    private bool _isConnectedEarly;
    /// <summary>
    /// Separates the first connection, which builds the menu, from a reconnect, which refreshes it.
    /// </summary>
    private bool _isInitialized;
    /// <summary>
    /// Set when OnConnected throws. The next connection then reloads the scene, and the new menu
    /// starts with false.
    /// </summary>
    private bool _hasFailed;

    public static MainController? Instance => _instance.Value;

    /// <summary>True until the menu has been ready for the first time since the program started.</summary>
    public static bool FirstStart => !_hasStarted.Value;

    protected override void OnCreated()
    {
        _log.Info($"Version: {ApplicationManager.Version}, Build: {ApplicationManager.BuildNumber}");
        _log.Info($"IsLowEndDevice:{Settings.DeviceInfo.IsLowMemoryDevice}");
        _canvasGroup.BlocksPointer = false;
        _splashScreen.Show();
        _instance.Value = this;
    }

    protected override void OnStarted()
    {
        // Screens look up their actions while they are created.
        MenuActionScreens.Register();
        PausePages.Add(new SettingsPausePage());
        StartRoutine(LoadScreens());
        // Lasts until Initialize switches it off, so the device stays awake during loading and
        // sign-in.
        Device.KeepAwake(true);
    }

    protected override void OnFrame()
    {
        // The backdrop is off in one case: a play tab that shows the terrace, with no overlay on
        // top. The settings tab, for example, switches it on. While no tab is selected it stays as
        // it is.
        if (_sidebar.CurrentTab is { } tab)
            _backdrop.SetActive(tab is not IPlayTab { ShowsTerrace: true } || _sidebar.TopOverlay != null);
    }

    protected override void OnDestroyed()
    {
        // During a reload the next menu may already have registered itself, and its entry must not
        // be cleared.
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
        if (_isInitialized)
            ZenkLobbyService.Instance?.LobbyJoinedEvent.RemoveListener(OnLobbyJoined);
        ZenkMarketplaceService.Instance?.PlayerRequestClosedEvent.RemoveListener(OnPlayerRequestClosed);
    }

    private IEnumerator LoadScreens()
    {
        _splashScreen.SetProgressText(Texts.Get("LevelLoadingView/Loading"));
        // Connect while the screens are loading.
        _zenkManager.Connected += OnConnected;
        // The handlers must be attached before ZenkManager is initialized below, or a quick
        // sign-in could be missed. Connected and Reconnected share one handler, which tells the
        // cases apart by _isInitialized.
        _zenkManager.Reconnected += OnConnected;
        _zenkManager.ConnectionLost += OnConnectionLost;
        _zenkManager.SignedOut += ReloadMainScene;
        // Initialized ahead of the other dialogs, because AskForAgreement may open it before any
        // screen has been loaded.
        _privacyPoliceDialog.Initialize();
        // New players read what a server stores about them before they sign in to one.
        if (PrivacyAgreement.IsPendingOnDevice)
            AskForAgreement(_zenkManager.Initialize);
        else
            _zenkManager.Initialize();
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
                    ChatController.Scene,
                ]
        )
            yield return loader.Load<Controller>(scene);
        // Needs the scenes from the loop above. The pages arrive inactive and wait for the sidebar
        // to select them.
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
        yield return LoadDialog<FriendProfileController>(loader, nameof(FriendProfileController));
        yield return LoadDialog<ClanProfileController>(loader, nameof(ClanProfileController));

        // Must be set before the check, because OnConnected turns back while it is false. If the
        // sign-in came first, the menu is built from here; if the screens came first, nothing
        // happens here and the Connected event does it.
        _areScreensLoaded = true;
        if (_isConnectedEarly)
            OnConnected();
    }

    private IEnumerator LoadDialog<T>(ScreenLoader loader, string scene)
        where T : Controller
    {
        yield return loader.Load<T>(scene);
        _dialogs.Add(loader.Take<T>(_contentTransform, active: false));
    }

    /// <summary>Runs after the first sign-in and after every reconnect. A reconnect only reloads the open tab.</summary>
    private void OnConnected()
    {
        if (!_areScreensLoaded)
        {
            _isConnectedEarly = true;
            return;
        }
        // A menu that has failed half-way can't go on.
        if (_hasFailed)
        {
            ReloadMainScene();
            return;
        }
        try
        {
            if (_isInitialized)
            {
                InventoryManager.Instance.OnReconnected();
                // The server can have another address now.
                Regions.Initialize();
                _sidebar.ReloadPages();
            }
            else
                Initialize();
            // Both branches continue here, because a lost connection has brought back the splash
            // screen and Uncover has to remove it again.
            _canvasGroup.BlocksPointer = true;
            // Not as a coroutine of this object, because a page over the whole screen deactivates it.
            CoroutineRunner.Instance.StartRoutine(Uncover());
            _ = PartyKeeper.Instance.Return();
        }
        catch (Exception failure)
        {
            // Set before the rethrow, so that the next connection reloads the scene instead of
            // continuing with a half-built menu. The cause is kept as the inner exception.
            _hasFailed = true;
            AnalyticsEvents.SendMainError(failure.GetType().Name);
            throw new InvalidOperationException($"MainInitError: {failure.Message}", failure);
        }
    }

    /// <summary>
    /// Hides the splash screen. After an update it waits until the terrace has been built and the player has accepted a new agreement.
    /// </summary>
    private IEnumerator Uncover()
    {
        var terrace = Scenes.FindFirst<TerracePicture>();
        var end = Time.UnscaledNow + LongestWaitForTerrace;
        // An open agreement dialog holds the loop without a time limit. The terrace holds it until
        // it is done or the time is up, and not at all if there is none or the program runs
        // headless.
        while (
            this != null
            && (
                _privacyPoliceDialog.IsOpened
                || !App.Current.Options.Headless && terrace != null && !terrace.Arrival.IsDone && Time.UnscaledNow < end
            )
        )
            yield return null;
        // The runner keeps this routine going when the menu is destroyed, so the menu can be gone
        // after the wait.
        if (this == null)
            yield break;
        // The connection can break during the wait. The splash screen then stays until OnConnected
        // starts this routine again.
        if (ZenkPlayerApi.Instance.IsConnectedAndReady)
            _splashScreen.Hide();
        WarnIfNothingIsKept();
        // Uses the runner too, so that it goes on while this object is inactive. It checks by
        // itself whether the menu still exists.
        CoroutineRunner.Instance.StartRoutine(LevelPreparation.Run(this));
    }

    private static void WarnIfNothingIsKept()
    {
        // Null means that no folder was refused. Otherwise the value is the folder named in the
        // message.
        if (UserFolder.Refused is not { } folder || _isWarned.Value)
            return;
        _isWarned.Value = true;
        Dialogs.Show(Texts.Get("Common/Warning"), TextUtils.Format(Texts.Get("Dialogs/NothingIsKept"), folder), Dialogs.Ok).Show();
    }

    private void OnPlayerRequestClosed(PlayerRequestClosedEventArgs e) => _marketplaceNotificationView.Show(e.Request);

    private void OnConnectionLost()
    {
        // Without this, LoadScreens would finish and build the menu on a sign-in that is no longer
        // valid.
        _isConnectedEarly = false;
        _splashScreen.Show();
    }

    private void ReloadMainScene()
    {
        // Comes before the reload, because the next menu calls Managers.Create again.
        Managers.DestroyPlayers();
        Scenes.Load(SceneName, additive: false);
    }

    private void Initialize()
    {
        // FirstStart must be read before the next line, which turns it to false for the rest of
        // the program's run.
        Managers.Create(FirstStart);
        _hasStarted.Value = true;
        Device.KeepAwake(false);
        _currencyController.Initialize();
        _currencyController.Open();
        // Comes after Managers.Create and before the listeners. SetUpTabs itself looks for a party
        // that already exists; the listener handles those joined later.
        SetUpTabs();
        ZenkLobbyService.Instance!.LobbyJoinedEvent.AddListener(OnLobbyJoined);
        ZenkMarketplaceService.Instance!.PlayerRequestClosedEvent.AddListener(OnPlayerRequestClosed);
        _isInitialized = true;
        _ = PeoplePictures.GiveIfWanted();
        // Not awaited, so joining a lobby doesn't delay the menu. The tabs must be set up by now,
        // because a notification can select one.
        _ = HandleNotifications();
        // All three conditions must hold: a test build for which the backend has no tester setting
        // turns nobody away.
        if (ApplicationManager.TestBuild && ZenkSettingsService.Instance!.ContainsSetting(SettingKeys.Testers) && !TesterUtility.IsTester())
            Dialogs.Message(Texts.Get("Common/Error"), "Access denied!", App.Current.Quit);
        // Uncover starts after this and waits while the dialog is open, so the menu stays covered
        // until the player has answered.
        if (!PrivacyAgreement.IsCurrentVersionAccepted())
            AskForAgreement(PrivacyAgreement.SaveAcceptance);
        SeasonRewardDialog.Instance!.ShowIfNeeded();
    }

    /// <summary>
    /// Serves two moments: before the sign-in, accepting starts the connection; after it, accepting
    /// saves the agreement. The handler is assigned, not added, so the second use replaces the
    /// first.
    /// </summary>
    private void AskForAgreement(Action accepted)
    {
        _privacyPoliceDialog.Accepted = () =>
        {
            _splashScreen.SetProgressText(Texts.Get("LevelLoadingView/Loading"));
            accepted();
        };
        // The page lies on the splash screen. Showing that one again hides its progress.
        _splashScreen.Show();
        _privacyPoliceDialog.Open();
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
        // The dialogs are ready before the first tab is selected below, so a page can use them as
        // soon as it opens.
        foreach (var dialog in _dialogs)
            dialog.Initialize();
        // A party that the player is already in takes precedence over the play tab.
        if (!OpenLobbyTab())
            _sidebar.Select(_play);
    }

    private void OnLobbyJoined(LobbyJoinedEventArgs _)
    {
        // PartyKeeper joins the old party again after a reconnect. That must not pull the player
        // away from the open tab.
        if (!PartyKeeper.Instance.IsReturning)
            OpenLobbyTab();
    }

    /// <summary>Opens the tab of the player's party. Returns false if there is none.</summary>
    private bool OpenLobbyTab()
    {
        var lobby = ZenkLobbyService.Instance!.PresentLobby;
        // Any lobby that is neither of a clan nor of friends gives false, and then SetUpTabs falls
        // back to the play tab.
        if (LobbyActions.IsClanLobby(lobby))
            OpenPartyOf(_clan, _clan.SelectStartTab);
        else if (LobbyActions.IsFriendLobby(lobby))
            OpenPartyOf(_friends, _friends.OpenFriendsTab);
        else
            return false;
        return true;
    }

    private void OpenPartyOf(ITabController tab, Action showParty)
    {
        // The page of the party is shown just if the switch has happened by the next check. The
        // old tab may still be asking the player, as the settings do when there are unapplied
        // changes.
        _sidebar.Select(tab);
        // A tab that was already open can show another of its pages.
        if (_sidebar.CurrentTab == tab)
            showParty();
    }

    /// <summary>Handles the notification that started the game, then shows the invitations that arrived meanwhile.</summary>
    private async Task HandleNotifications()
    {
        // The caller discards the task, so a failure has to be logged here or it would go
        // unnoticed. Once the menu is destroyed, the filter no longer matches and nothing is
        // logged.
        try
        {
            var news = ZenkEngineApi.GetNotification();
            if (news is { IsLobbyInvite: true })
                await LobbyActions.JoinLobby(news.LobbyId);
            else if (news is { IsFriendshipRequest: true })
                _sidebar.Select(_friends, _friends.OpenRequestsTab);
            else if (news is { IsFriendMessage: true })
                _chat.OpenChat(news.FriendId);
            // Comes after the awaited join, so a player who is in a lobby by then sees no more
            // invitations. The queue is a copy, because the service's list can change while the
            // dialogs are open.
            ProcessLobbyInvites(new(ZenkLobbyService.Instance!.LobbyInvitesIncoming));
        }
        catch (Exception failure) when (this != null)
        {
            _log.Error(failure, this);
        }
    }

    /// <summary>Shows one invitation after the other, until the player is in a party.</summary>
    public void ProcessLobbyInvites(Queue<ZenkLobbyInvite> invites)
    {
        // Runs again for every invitation shown, so joining a party or switching off the
        // notifications in between ends the series.
        var lobbies = ZenkLobbyService.Instance!;
        if (lobbies.IsInLobby() || !GameSettingsManager.Instance.Settings.InGameNotificationsEnabled)
            return;
        // While the player looked at one invitation, the next may have been withdrawn.
        while (invites.TryDequeue(out var invite))
            if (lobbies.LobbyInvitesIncoming.Exists(open => open.LobbyId == invite.LobbyId))
            {
                // The dialog gets the remaining queue as its continuation. With A, B and C waiting
                // and B withdrawn while A is shown, the next call drops B and shows C.
                _lobbyInviteDialog.Show(invite, () => ProcessLobbyInvites(invites));
                return;
            }
    }
}
