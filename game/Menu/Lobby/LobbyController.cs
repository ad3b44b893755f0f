/*
 * Connects the start button, chat, member lists and type dialog of a party page to the lobby
 * service. OnInitialize wires the callbacks and sets _lobbyService, so it has to run before the
 * other methods. Joining a party, or opening the page while already in one, subscribes to that
 * party's events and redraws through RefreshView; leaving unsubscribes and redraws. Choices about
 * the match go the other way: a callback checks that the player is the owner, then passes a
 * request to RunLobbyTask, which does not make the caller wait and reports a failure itself.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// The base of the pages that show a party. The backend holds the party's state: the page sends requests, and updates only when the backend
/// reports a change to all members. Friends and clans have a page each, and only the one that fits the player's party is active.
/// </summary>
public abstract partial class LobbyController : Controller
{
    private static readonly Log _log = Log.GetLogger(nameof(LobbyController));

    [Field]
    private Button _createLobbyButton = null!;

    [Field]
    private LobbyPlayButton _startButton = null!;

    [Field]
    private LobbyMembersView _lobbyMembersView = null!;

    [Field]
    private LobbySpectatorsView _lobbySpectatorsView = null!;

    [Field]
    private LobbyChat _lobbyChat = null!;

    [Field]
    private LobbyTypeButton _lobbyTypeButton = null!;

    [Field]
    private Button _leaveButton = null!;

    [Field]
    private LobbyTypeSelectDialog _lobbyTypeSelectDialog = null!;

    /// <summary>Visible only while the player is in a party.</summary>
    [Field]
    private SceneObject _lobbyToolbar = null!;

    /// <summary>
    /// Null until OnInitialize has run, so a derived page can use LobbyService only after calling
    /// the base method. ActiveLobby does not depend on this field, as it reads the service's
    /// instance directly.
    /// </summary>
    private ZenkLobbyService _lobbyService = null!;

    /// <summary>The party to whose events the page is subscribed.</summary>
    private ZenkLobby? _boundLobby;

    public LobbyPlayButton StartButton => _startButton;

    protected Button CreateLobbyButton => _createLobbyButton;
    protected LobbyTypeButton LobbyTypeButton => _lobbyTypeButton;
    protected LobbyChat Chat => _lobbyChat;
    protected ZenkLobbyService LobbyService => _lobbyService;

    /// <summary>True if the player is in a party of this page's kind.</summary>
    public abstract bool IsActiveLobby { get; }

    /// <summary>
    /// Decides who searches once the party is closed: every member if true, only the owner if
    /// false. It also decides whether bans and ranked access are checked first.
    /// </summary>
    protected abstract bool IsRanked(ZenkLobby lobby);

    /// <summary>The mode of a new party until its owner chooses another one.</summary>
    protected abstract PlayOptions DefaultPlayOptions { get; }

    /// <summary>
    /// Runs when the create button is clicked. RefreshView shows that button only while the player
    /// has no party of this page's kind.
    /// </summary>
    protected abstract void CreateLobby();

    /// <summary>Null to keep the members in the order in which they joined.</summary>
    protected virtual IComparer<ZenkFriend>? CreateMemberComparer() => null;

    /// <summary>The party on this page. Read it only once in a method, because it becomes null as soon as the player is kicked.</summary>
    public ZenkLobby? ActiveLobby => IsActiveLobby ? ZenkLobbyService.Instance!.PresentLobby : null;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _lobbyMembersView.Initialize(CreateMemberComparer());
        _lobbySpectatorsView.Initialize();
        _lobbyChat.Init();
        _lobbyTypeSelectDialog.Initialize();
        _lobbyService = ZenkLobbyService.Instance!;
        _createLobbyButton.Clicked += CreateLobby;
        _startButton.Initialize();
        _startButton.PlayRequested = (_, _) => StartMatchmaking();
        _startButton.CancelAction = CancelMatchmaking;
        _startButton.RegionChanged = OnRegionChanged;
        _startButton.PlayOptionsChanged = OnPlayOptionsChanged;
        _lobbyChat.MessageSent = text => RunLobbyTask(() => SendChatMessage(text));
        _lobbyTypeButton.LobbyTypeHandler = OnLobbyTypeSelectHandler;
        _leaveButton.Clicked += () => _ = LobbyActions.LeaveLobby();
        // This subscription and the two on the lobby service are removed again in Deinitialize.
        // Add a matching removal there for any further one.
        GameSettingsManager.Instance.SettingsChanged += OnGameSettingsChanged;
        _lobbyService.LobbyJoinedEvent.AddListener(OnLobbyJoined);
        _lobbyService.LobbyLeftEvent.AddListener(OnLobbyLeft);
    }

    protected override void OnOpen()
    {
        // Read before BindEvents, because afterwards the page counts as subscribed and the
        // catch-up below would be skipped. True when the player was already in the party before
        // this page handled a join.
        var isNew = _boundLobby == null && IsActiveLobby;
        if (isNew)
            BindEvents();
        RefreshView();
        // A party that is closed at this moment was closed without this page seeing the event, so
        // OnLobbyJoinableChanged has not started anything for this member.
        if (isNew && ActiveLobby is { Joinable: false } lobby && !_lobbyService.IsLobbyOwner())
            CatchUp(lobby);
    }

    /// <summary>
    /// Closing the page keeps the subscription to the party. The next OnOpen therefore finds
    /// _boundLobby set, and neither subscribes nor catches up a second time.
    /// </summary>
    protected override void OnClose() { }

    public override void Deinitialize()
    {
        base.Deinitialize();
        if (GameSettingsManager.HasInstance)
            GameSettingsManager.Instance.SettingsChanged -= OnGameSettingsChanged;
        _lobbyService.LobbyJoinedEvent.RemoveListener(OnLobbyJoined);
        _lobbyService.LobbyLeftEvent.RemoveListener(OnLobbyLeft);
        UnbindEvents();
    }

    private void OnLobbyJoined(LobbyJoinedEventArgs e)
    {
        // The service reports every party the player joins, also one that belongs to another page.
        if (!IsActiveLobby)
            return;
        // The last party ended with the connection.
        if (_boundLobby != null)
            UnbindEvents();
        BindEvents();
        _lobbyChat.AddTextLine(Texts.Get("Lobby/ConnectedToLobby"));
        RefreshView();
        // Sends defaults only for a party without options, so an owner who joins again does not
        // overwrite the earlier choice.
        InitLobbyOptions();
        SetMemberData();
    }

    private void OnLobbyLeft(LobbyLeftEventArgs e)
    {
        if (_boundLobby != null)
            UnbindEvents();
        RefreshView();
    }

    private void InitLobbyOptions()
    {
        if (!_lobbyService.IsLobbyOwner() || ActiveLobby is not { } lobby || lobby.HasPlayOptions())
            return;
        // With a known region, mode and region go out in one request. Without one, the party's
        // region stays unset, and a ranked search would stop with "Region not selected".
        if (Regions.TryGetSelectedRegion() is { } region)
            SetGameModeAndRegion(DefaultPlayOptions, region);
        else
            SetGameMode(DefaultPlayOptions);
    }

    /// <summary>Sends the player's badge and ranked status to the other members.</summary>
    private void SetMemberData()
    {
        var ranked = RankedProfileManager.Instance;
        // Zero stands for no badge. Readers also get zero for a member whose badge entry is
        // missing or unreadable.
        var badgeId = Badges.FindWorn(Badges.GetOwned())?.DefinitionId ?? 0;
        RunLobbyTask(() => _lobbyService.SetMemberData(badgeId, ranked.IsNowBeforeLimit, ranked.IsRankedUnlocked, ranked.CurrentMmr));
    }

    protected void RefreshView()
    {
        var isActive = IsActiveLobby;
        _createLobbyButton.SceneObject.SetActive(!isActive);
        _startButton.SetInteractable(isActive && _lobbyService.IsLobbyOwner());
        _lobbyMembersView.SetVisible(isActive);
        _lobbyChat.SetVisible(isActive);
        _lobbyTypeButton.SetVisible(isActive);
        _leaveButton.SceneObject.SetActive(isActive);
        // Only a first value: RefreshLobbySettings hides the spectators again for a public party.
        // RefreshPlayers has to come after that, because RefreshSpectators skips a hidden view.
        _lobbySpectatorsView.SetVisible(isActive);
        _startButton.SetVisible(isActive);
        _lobbyToolbar.SetActive(isActive);
        RefreshLobbySettings();
        RefreshPlayers();
    }

    private void RefreshPlayers()
    {
        RefreshMembers();
        RefreshSpectators();
    }

    protected void RefreshMembers()
    {
        if (ActiveLobby is { } lobby)
            _lobbyMembersView.SetLobby(lobby);
    }

    private void RefreshSpectators()
    {
        if (_lobbySpectatorsView.IsVisible && ActiveLobby is { } lobby)
            _lobbySpectatorsView.Show(lobby);
    }

    protected void RefreshLobbySettings()
    {
        if (ActiveLobby is not { } lobby)
            return;
        // A new party is drawn before InitLobbyOptions has sent the defaults. GetPlayOptions would
        // throw then, so the button gets null.
        var options = lobby.HasPlayOptions() ? lobby.GetPlayOptions() : null;
        _lobbyTypeButton.SetLobbyType(lobby.Type);
        _startButton.SetRegion(lobby.GetSearchingRegion());
        _lobbySpectatorsView.SetVisible(lobby.Type != ZenkLobby.LobbyType.Public);
        _startButton.SetPlayOptions(options);
    }

    private void OnRegionChanged(PhotonServer region)
    {
        if (CanChangeOptions)
            SetRegion(region);
    }

    private void OnPlayOptionsChanged(PlayOptions options)
    {
        if (CanChangeOptions)
            SetGameMode(options);
    }

    /// <summary>
    /// Also false without a party, since null == true is false. Until the first options have
    /// arrived, changes made on the start button are dropped.
    /// </summary>
    private bool CanChangeOptions => _lobbyService.IsLobbyOwner() && ActiveLobby?.HasPlayOptions() == true;

    private void OnGameSettingsChanged(GameSettings settings)
    {
        // Runs on any change of the settings, so the owner may send a region that the party
        // already has.
        if (IsActiveLobby && _lobbyService.IsLobbyOwner())
            SetSelectedRegion();
    }

    private void SetSelectedRegion()
    {
        if (Regions.TryGetSelectedRegion() is { } region)
            SetRegion(region);
    }

    private void SetRegion(PhotonServer region)
    {
        _log.Info($"SetRegion {region}");
        RunLobbyTask(() => _lobbyService.SetSearchingRegion(region));
    }

    private void SetGameMode(PlayOptions options)
    {
        _log.Info("SetGameMode " + options.GameMode);
        // A ranked party keeps its chosen maps even if it is public. For example, a public party
        // in another mode sends only the mode, while a private one sends its maps too.
        var isFixed = ActiveLobby?.Type == ZenkLobby.LobbyType.Public && options.GameMode != ModeNames.RankedDefuse;
        RunLobbyTask(() => _lobbyService.SetPlayOptions(isFixed ? AnyLevel(options) : options));
    }

    private void SetGameModeAndRegion(PlayOptions options, PhotonServer region)
    {
        _log.Info($"SetGameModeAndRegion {options.GameMode} {region}");
        // Unlike SetGameMode, this drops the maps of a public party in ranked mode too. A ranked
        // search replaces an empty list with all levels of the mode.
        var isFixed = ActiveLobby?.Type == ZenkLobby.LobbyType.Public;
        RunLobbyTask(() => _lobbyService.SetPlayOptionsAndRegion(isFixed ? AnyLevel(options) : options, region));
    }

    /// <summary>Removes the chosen maps, because public matches choose the map themselves.</summary>
    private static PlayOptions AnyLevel(PlayOptions options) => new() { GameMode = options.GameMode };

    protected void MakeJoinable()
    {
        // Does nothing without a party or if it is already open. After a ranked search each member
        // may call this, and those who see the party open again send no further request.
        if (_lobbyService.PresentLobby is not { Joinable: false })
            return;
        _log.Debug("SetLobbyJoinable true");
        RunLobbyTask(() => _lobbyService.SetLobbyJoinableAsync(true));
    }

    private void OnLobbyTypeSelectHandler()
    {
        _log.Info(nameof(OnLobbyTypeSelectHandler));
        if (_lobbyService.IsLobbyOwner())
            _lobbyTypeSelectDialog.Open(SetLobbyType);
    }

    /// <summary>Changes the type. If the new type has fewer places, the members who joined last are kicked, but never the owner.</summary>
    internal void SetLobbyType(ZenkLobby.LobbyType lobbyType)
    {
        if (ActiveLobby is not { } lobby)
            return;
        _log.Debug($"SetLobbyType {lobbyType}");
        var isPublic = lobbyType == ZenkLobby.LobbyType.Public;
        // With 7 members and 2 spectators, a change to public kicks the 7 - 5 = 2 members who
        // joined last and both spectators. With 4 members, Math.Max turns -1 into 0 and no member
        // is kicked. If the owner is the last of 6, the filter skips them and the fifth member
        // goes instead.
        var (maxMembers, maxSpectators) = isPublic ? (5, 0) : (10, 5);
        var superfluous = lobby
            .LobbyMembers.Reverse()
            .Where(member => member.Id != lobby.LobbyOwnerId)
            .Take(Math.Max(0, lobby.LobbyMembers.Length - maxMembers));
        string[] kicked = [.. superfluous.Concat(isPublic ? lobby.LobbySpectators : []).Select(player => player.Id)];
        RunLobbyTaskWithProgress(() =>
            ZenkApi.Async(() =>
            {
                // The ids were collected before the task starts, so the kicks don't depend on a
                // list that shrinks meanwhile. They are sent before the lower limits.
                foreach (var id in kicked)
                    _lobbyService.KickFromLobby(id);
                _lobbyService.SetLobbyMaxMembers(maxMembers);
                _lobbyService.SetLobbyMaxSpectators(maxSpectators);
                _lobbyService.SetLobbyType(lobbyType);
            })
        );
    }

    /// <summary>
    /// The party is checked when the task runs. If the player has left by then, the message is
    /// dropped without an error.
    /// </summary>
    private Task SendChatMessage(string text) => IsActiveLobby ? _lobbyService.SendLobbyChatMsg(text) : Task.CompletedTask;

    /// <summary>Shows an error to the whole party.</summary>
    private void SendErrorMessage(string text) => RunLobbyTask(() => SendChatMessage(LobbyChat.ErrorMark + text));

    protected void AddNotice(string term, params string?[] args) => _lobbyChat.AddNoticeLine(TextUtils.Format(Texts.Get(term), args));

    protected void AddError(string term, params string?[] args) => _lobbyChat.AddErrorLine(TextUtils.Format(Texts.Get(term), args));

    /// <summary>
    /// Callers continue at once and can't learn whether the request succeeded. The call to start is
    /// inside the try, so an exception thrown before its first await is reported as well. An
    /// exception that escaped an async void method could not be caught by the caller.
    /// </summary>
    protected async void RunLobbyTask(Func<Task> start)
    {
        try
        {
            await start();
        }
        catch (Exception failure)
        {
            Report(failure);
        }
    }

    /// <summary>
    /// The outer lambda delays start until RunLobbyTask is inside its try. Calling start here
    /// directly would let an immediate exception reach the caller.
    /// </summary>
    private void RunLobbyTaskWithProgress(Func<Task> start) => RunLobbyTask(() => AsyncDialogs.AsyncComplete(start()));

    /// <summary>Shows an error in the chat, except a lost connection: <c>ZenkManager</c> shows that.</summary>
    private void Report(Exception failure)
    {
        _log.Debug(failure);
        // The request may end after the page has been destroyed, and then there is no chat to
        // write to. The failure is still logged.
        if (failure is not ConnectionFailedException && this.IfAlive() != null)
            _lobbyChat.AddErrorLine(SomethingWentWrong(failure));
    }

    /// <summary>
    /// An error from the backend is translated by RpcErrorText; any other exception shows its own
    /// message.
    /// </summary>
    private static string SomethingWentWrong(Exception failure) =>
        $"Something went wrong ({(failure is RpcException ? RpcErrorText.GetMessage(failure) : failure.Message)})";
}
