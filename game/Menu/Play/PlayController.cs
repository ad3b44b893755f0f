/*
 * Runs the play page: it starts searches, shows friends, promos and the profile, and offers the
 * way back into a ranked match. OnInitialize wires the buttons and the events that last as long as
 * the page, while OnOpen and OnClose add and remove those needed only while it is open. PLAY leads
 * through Play and Find to either the ordinary or the ranked search, and both enter their room
 * through MatchSearch. UpdateRankedState then decides between PLAY and the offer to return, and
 * runs again after each ranked search, return or abandonment and whenever a ranked profile
 * changes.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>
/// The first page of the menu. It starts a match for a player without a party and offers to rejoin an unfinished ranked match.
/// </summary>
public sealed class PlayController : TabController<PlayController>, IPlayTab
{
    private const string OptionsKey = "play_options";

    [Field]
    private SoloPlayButton _playButton = null!;

    [Field]
    private ReconnectButton _reconnectButton = null!;

    [Field]
    private PlayerProfileView _profileView = null!;

    [Field]
    private FriendsScrollView _friendsScrollView = null!;

    /// <summary>Its text in the content is the format for <see cref="PlayerTexts.FormatOnlineCount"/>.</summary>
    [Field]
    private Label _inGameText = null!;

    [Field]
    private SpecialOfferPromoController _specialOfferPromo = null!;

    [Field]
    private BattlePassPromoController _battlePassPromo = null!;

    [Field]
    private SeasonPromoVideoController _seasonVideoPromo = null!;

    /// <summary>Shown in place of the special offer while there is none.</summary>
    [Field]
    private Button _competitiveButton = null!;

    [Field]
    private Button _shopEventsButton = null!;

    private readonly CloudKeyValueStorage _storage = new();
    private readonly SearchFailures _failures;
    private MenuSoldier? _soldier;
    /// <summary>
    /// The region of the latest search from this page, needed to report a failed return or
    /// abandonment. Null until a search has started, for example when the game was restarted with a
    /// match pending.
    /// </summary>
    private PhotonServer? _lastRegion;
    private Routine? _rankedBanRoutine;
    private Routine? _offerRoutine;
    private string _inGameFormat = "";
    private ZenkFriendsService _friendsService = null!;

    public PlayController() => _failures = new SearchFailures(this);

    public PlayButton PlayButton => _playButton;

    public bool ShowsTerrace => true;

    /// <summary>Always null: a party has pages of its own.</summary>
    public ZenkLobby? Lobby => null;

    /// <summary>
    /// Expects the player service to exist and to have a player, since callers use the result
    /// without a null check.
    /// </summary>
    private static ZenkPlayer Player => ZenkPlayerService.Instance!.Player!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // SetVisible switches the soldier off, so the search has to include inactive objects.
        _soldier = Scenes.FindFirst<MenuSoldier>(inactive: true);
        _playButton.Initialize();
        _playButton.PlayRequested = Play;
        _playButton.SetRegion(Regions.TryGetSelectedRegion());
        _playButton.PlayOptionsChanged = SetPlayOptions;
        _reconnectButton.Initialize();
        // Nobody awaits these tasks. RunForMatch shows their failures.
        _reconnectButton.ReconnectRequested = () => _ = ReconnectMatch();
        _reconnectButton.AbandonRequested = () => _ = AbandonMatch();
        _friendsService = ZenkFriendsService.Instance!;
        // Has to be read before the first ReloadFriends, which overwrites the label with the
        // finished text and so removes the placeholders.
        _inGameFormat = _inGameText.Text;
        _profileView.NameClicked = _profileView.AvatarClicked = () => TabBar!.Select(ProfileController.Instance!);
        _competitiveButton.Clicked += EventsTabController.OpenCompetitive;
        _shopEventsButton.Clicked += () =>
            TabBar!.Select(InventoryController.Instance!, () => InventoryController.Instance!.ShowShopEvents());
        _specialOfferPromo.Initialize();
        _battlePassPromo.Initialize();
        _seasonVideoPromo.Initialize();
        SpecialOfferManager.Instance.OffersChanged += UpdateSpecialOfferPromo;
        GameSettingsManager.Instance.SettingsChanged += OnSettingsChanged;
        _playButton.SetInteractable(true);
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        // These managers outlive the menu.
        if (SpecialOfferManager.HasInstance)
            SpecialOfferManager.Instance.OffersChanged -= UpdateSpecialOfferPromo;
        if (GameSettingsManager.HasInstance)
            GameSettingsManager.Instance.SettingsChanged -= OnSettingsChanged;
    }

    protected override void OnOpen()
    {
        _playButton.SetPlayOptions(_storage.Load<PlayOptions>(OptionsKey));
        // Comes before UpdateRankedState, which hides the button again if there is a match to
        // return to.
        _playButton.Show();
        _friendsService.FriendAddedEvent.AddListener(OnFriendChanged);
        _friendsService.FriendRemovedEvent.AddListener(OnFriendChanged);
        _friendsService.FriendUpdatedEvent.AddListener(OnFriendChanged);
        ReloadFriends();
        UpdateRankedState();
        // Items and medals affect only the profile view. The two ranked profiles below can also
        // change the offer to return and the ban, so they trigger the full update.
        InventoryManager.Instance.InventoryUpdated += UpdateProfile;
        ProfileManager.Instance.MedalUpgraded += UpdateProfile;
        RankedProfileManager.Instance.Changed += UpdateRankedState;
        ClanRankedProfileManager.Instance.ProfileUpdated += UpdateRankedState;
        UpdateSpecialOfferPromo();
        _battlePassPromo.Open();
        if (_seasonVideoPromo.IsEnabled)
            _seasonVideoPromo.Open();
        RateGameManager.Instance.OnPlayTabNavigated();
    }

    protected override void OnClose()
    {
        _specialOfferPromo.Close();
        _battlePassPromo.Close();
        if (_seasonVideoPromo.IsEnabled)
            _seasonVideoPromo.Close();
        _friendsService.FriendAddedEvent.RemoveListener(OnFriendChanged);
        _friendsService.FriendRemovedEvent.RemoveListener(OnFriendChanged);
        _friendsService.FriendUpdatedEvent.RemoveListener(OnFriendChanged);
        // A manager that is already gone has no subscription left to remove, so each one is
        // checked first.
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.InventoryUpdated -= UpdateProfile;
        if (ProfileManager.HasInstance)
            ProfileManager.Instance.MedalUpgraded -= UpdateProfile;
        if (RankedProfileManager.HasInstance)
            RankedProfileManager.Instance.Changed -= UpdateRankedState;
        if (ClanRankedProfileManager.HasInstance)
            ClanRankedProfileManager.Instance.ProfileUpdated -= UpdateRankedState;
    }

    /// <summary>Shows the player's soldier together with this page.</summary>
    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        if (_soldier != null)
            _soldier.SceneObject.SetActive(visible);
    }

    private void OnSettingsChanged(GameSettings settings) => _playButton.SetRegion(Regions.TryGetRegion(settings.Region));

    private void UpdateSpecialOfferPromo()
    {
        var hasOffer = SpecialOfferManager.Instance.HasActiveOffer();
        _competitiveButton.SceneObject.SetActive(!hasOffer);
        // OffersChanged can arrive while another page is shown, because its subscription lasts
        // until Deinitialize. The promo isn't opened then, and OnOpen calls this method again.
        if (!hasOffer)
            _specialOfferPromo.CloseAndDeactivate();
        else if (IsVisible)
            _specialOfferPromo.OpenIfClosed();
    }

    private void OnFriendChanged(ZenkFriend _) => ReloadFriends();

    private void ReloadFriends()
    {
        // The list and the counter get the same array, so they agree even if the service changes
        // its friends later.
        ZenkFriend[] friends = [.. _friendsService.GetFriends().OrderDescending(new FriendStatusComparer())];
        _friendsScrollView.UpdateItems(friends);
        _inGameText.Text = PlayerTexts.FormatOnlineCount(_inGameFormat, friends);
    }

    /// <summary>
    /// Can be called at any time and repeatedly, since each routine that it starts replaces the
    /// previous one.
    /// </summary>
    public void UpdateRankedState()
    {
        UpdateReconnectButton();
        UpdateProfile();
        StartRankedBanTimer();
    }

    private void UpdateReconnectButton()
    {
        var ranked = RankedMatchmakingController.Instance;
        var canRejoin = ranked.CanRejoin();
        // Hiding the button cancels its search, and that search may be joining this very match.
        if (!canRejoin)
            _playButton.Show();
        else if (!ranked.IsBusy)
            _playButton.Hide();
        // Relies on the visibility set just above. With a match to rejoin and nothing running,
        // PLAY is hidden and the offer appears. While a ranked search is still joining the match
        // that it has just stored, IsBusy keeps PLAY visible and the offer waits until
        // EndRankedSearch calls this again.
        _reconnectButton.SetVisible(canRejoin && !_playButton.IsVisible);
        StopRoutine(_offerRoutine);
        _offerRoutine = canRejoin ? StartRoutine(WatchOffer()) : null;
    }

    /// <summary>The match can end while the player looks at the offer to return. Then PLAY has to come back.</summary>
    private IEnumerator WatchOffer()
    {
        var ranked = RankedMatchmakingController.Instance;
        while (ranked.CanRejoin())
        {
            // Whether the match can be abandoned changes as time passes, so it is checked again
            // each second.
            _reconnectButton.SetAbandonVisible(ranked.CanAbandon());
            yield return new WaitSeconds(1);
        }
        // Cleared first, because UpdateRankedState stops the routine in this field, and that would
        // be the one running this line.
        _offerRoutine = null;
        UpdateRankedState();
    }

    public void UpdateProfile() => _profileView.SetPlayer(Player, ZenkPlayerStatsService.Instance!.Stats!, Badges.GetOwned());

    /// <summary>Updates the profile again when the ban ends, because it shows the ban.</summary>
    private void StartRankedBanTimer()
    {
        StopRoutine(_rankedBanRoutine);
        // Waits one second longer than the ban, so that it is over when the profile is read again:
        // 90 seconds left means a wait of 91.
        if (RankedProfileManager.Instance.IsNowBeforeLimit)
            _rankedBanRoutine = StartRoutine(UpdateAfterBan(RankedProfileManager.Instance.BanSecondsLeft + 1));
    }

    private IEnumerator UpdateAfterBan(int seconds)
    {
        yield return new WaitSeconds(seconds);
        UpdateProfile();
    }

    /// <summary>
    /// The button has nothing to wait for, so the task is dropped. A failed search is shown by
    /// FindGameAsync or FindRankedGameAsync.
    /// </summary>
    public void Play(PhotonServer region, PlayOptions options) => _ = Find(region, options);

    /// <summary>Starts a search for the mode of a mission. The task completes when the search ends.</summary>
    public Task PlayAsync(PhotonServer region, PlayOptions options)
    {
        // Both the button and the storage get the options, so the mission's mode is still selected
        // when the page opens again.
        _playButton.SetPlayOptions(options);
        SetPlayOptions(options);
        return Find(region, options);
    }

    /// <summary>
    /// Runs on CoroutineRunner and not on this page, so the save isn't tied to the page's lifetime.
    /// </summary>
    public void SetPlayOptions(PlayOptions options) => CoroutineRunner.Instance.StartRoutine(_storage.Save(OptionsKey, options));

    private Task Find(PhotonServer region, PlayOptions options) =>
        options.GameMode == ModeNames.RankedDefuse ? FindRankedGameAsync(region, options) : FindGameAsync(options, region);

    private async Task FindGameAsync(PlayOptions options, PhotonServer region)
    {
        // True means that the search must not go on, which the method's name doesn't suggest. The
        // button hasn't changed yet, so there is nothing to restore.
        if (await LobbyActions.PrepareToPlay())
            return;
        try
        {
            // This overload resets the button and throws again if the search fails. Showing the
            // failure is left to the catch below.
            await Find(options.GameMode, options.Levels, region);
        }
        catch (Exception failure)
        {
            _failures.Show(failure, region);
        }
    }

    private async Task Find(string gameMode, string[] levels, PhotonServer region)
    {
        _lastRegion = region;
        // An empty list of levels stays empty here and means any map. The ranked search fills it
        // in instead.
        var filter = new FindFilter(GameModeLoader.LoadGameMode(gameMode))
        {
            Levels = [.. levels.Select(LevelCatalog.GetLevel)],
            UserId = Player.Id,
            PlayerName = Player.Name,
            SandboxFilter = MatchmakingManager.SandboxFilterFor(Player.TimeInGame),
        };
        // Set before the button shows the search, so that there is something to call as soon as
        // the player can cancel.
        _playButton.CancelAction = MatchSearch.Cancel;
        try
        {
            _playButton.StartSearching(showState: false);
            await Search(source => MatchmakingController.Instance.Find(filter, _playButton, source));
        }
        catch
        {
            // The page may have been destroyed while the search ran, so the button is checked
            // first. After a success it isn't reset here.
            _playButton.IfAlive()?.StopSearching();
            throw;
        }
    }

    /// <summary>The search ends with this page.</summary>
    private Task Search(Func<CancellationTokenSource, Task> enterRoom) => MatchSearch.Run(() => this != null, enterRoom);

    private async Task FindRankedGameAsync(PhotonServer region, PlayOptions options)
    {
        if (await LobbyActions.PrepareToPlay())
            return;
        _lastRegion = region;
        _playButton.CancelAction = MatchSearch.Cancel;
        _playButton.StartSearching(showState: true);
        try
        {
            var mode = GameModeLoader.LoadGameMode(options.GameMode);
            // The ranked search sends map names to the backend, so an empty choice becomes the
            // maps that the catalog lists for the mode. With two maps chosen, just those two are
            // sent.
            var levels = options.Levels.Length > 0 ? [.. options.Levels.Select(LevelCatalog.GetLevel)] : LevelCatalog.GetLevels(mode.Name);
            await Search(source => RankedMatchmakingController.Instance.Find(region.Location, mode, levels, _playButton, source));
        }
        catch (Exception failure)
        {
            _failures.ShowRanked(failure, region);
        }
        finally
        {
            EndRankedSearch();
        }
    }

    private void EndRankedSearch()
    {
        // The awaited search can outlast the page, for example when the player has entered the
        // room, so the views are touched only while the page is alive and initialized.
        if (this == null || !IsInitialized)
            return;
        _playButton.StopSearching();
        // If the match was found but joining it failed, its note is already stored, and this call
        // turns PLAY into the offer to return.
        UpdateRankedState();
    }

    private Task ReconnectMatch()
    {
        _reconnectButton.CancelAction = MatchSearch.Cancel;
        return RunForMatch(() =>
            AsyncDialogs.AwaitWithProgress(Search(source => RankedMatchmakingController.Instance.Reconnect(_reconnectButton, source)))
        );
    }

    /// <summary>
    /// Unlike the return, this sets no CancelAction and doesn't go through MatchSearch.
    /// </summary>
    private Task AbandonMatch() => RunForMatch(() => AsyncDialogs.AwaitWithProgress(RankedMatchmakingController.Instance.Abandon()));

    /// <summary>
    /// The common frame of return and abandonment: it locks the button, shows a failure, and
    /// afterwards unlocks the button and evaluates the offer again, whatever the outcome.
    /// </summary>
    private async Task RunForMatch(Func<Task> work)
    {
        _reconnectButton.SetBusy(true);
        try
        {
            await work();
        }
        catch (Exception failure)
        {
            // No region is passed to the work itself, so the failure is reported with the region
            // of the last search, which may be null.
            _failures.ShowReturn(failure, _lastRegion);
        }
        finally
        {
            if (this != null && IsInitialized)
            {
                _reconnectButton.CancelAction = null;
                _reconnectButton.SetBusy(false);
                // The work may have cleared the stored match. PLAY comes back in that case.
                UpdateRankedState();
            }
        }
    }
}
