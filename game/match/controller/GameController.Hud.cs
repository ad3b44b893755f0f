/*
 * Loads the screens one after the other onto a shared canvas, then wires them to their buttons.
 * InitHud comes first and leaves the instances behind; InitHudViews relies on them, for it looks
 * up its views in GameHud and GameButtons. Screens that take over the input report their
 * visibility through DisableControlsHandler, which adds or removes a blocker on PlayerControls.
 * Many steps are virtual, so a mode can replace one, but the replacement must still set what later
 * steps read, above all PlayerControls, GameHud and GameButtons.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>What the player sees over the picture, and what its buttons do.</summary>
public abstract partial class GameController
{
    /// <summary>
    /// Null until CreateControls has run, as the next two are until their own steps; nothing may
    /// read them earlier in InitHud.
    /// </summary>
    public PlayerControls PlayerControls { get; private set; } = null!;
    public GameHud GameHud { get; private set; } = null!;
    public GameButtons GameButtons { get; private set; } = null!;

    /// <summary>None where nothing is sold.</summary>
    public WeaponBuyHud? WeaponBuyHud { get; private set; }

    /// <summary>
    /// This and the views below are looked up in GameHud at each access and not stored, so they
    /// work only once CreateGameHud has set GameHud.
    /// </summary>
    protected TeamGameStatsView TeamGameStatsView => GameHud.GetView<TeamGameStatsView>();
    protected PersonalGameStatsView PersonalGameStatsView => GameHud.GetView<PersonalGameStatsView>();
    protected StatisticsView StatisticsView => GameHud.GetView<StatisticsView>();
    protected AlertView AlertView => GameHud.GetView<AlertView>();
    protected KillFeedView KillFeedView => GameHud.GetView<KillFeedView>();
    protected WhoKillView WhoKillView => GameHud.GetView<WhoKillView>();
    protected ScreenshotView ScreenshotView => GameHud.GetView<ScreenshotView>();
    protected GameLogsView GameLogsView => GameHud.GetView<GameLogsView>();
    protected MatchStateView MatchStateView => GameHud.GetView<MatchStateView>();
    protected RadarView RadarView => GameHud.GetView<RadarView>();

    /// <summary>Players come and go while the match is still being built.</summary>
    private bool HasHud => GameHud is { IsInitialized: true };

    /// <summary>
    /// The container must exist before InitHud starts, because the screens are loaded onto its
    /// Transform.
    /// </summary>
    private static Transform Canvas => GameHudContainer.Instance!.Transform;

    // ---- the screens, one after the other ----

    protected virtual IEnumerator InitHud()
    {
        // Each step waits for the one before. The buttons come ahead of the chat and the shop
        // because both look up their own button in GameButtons.
        yield return CreateControls();
        yield return CreateGameHud();
        yield return CreateGameButtons();
        yield return CreateTeamSelectHud();
        yield return CreateChatHud();
        yield return CreateWeaponBuyHud();
        yield return CreatePauseHud();
        yield return CreateFinalHud();
        yield return CreateSpectatorHud();
        // Each call moves its screen to the front of the sibling order, so the last call wins:
        // PlayerControls, then GameButtons, then SpectatorHud, then the rest.
        SpectatorHud.Instance!.Transform.SetFirst();
        GameButtons.Transform.SetFirst();
        PlayerControls.Transform.SetFirst();
        PlayerControls.SetPlayer(null);
        // InitMarkers reads MarkerControls.Instance, so it has to wait until this load has
        // finished.
        yield return MarkerControls.Create(Canvas);
        InitMarkers();
    }

    protected virtual IEnumerator CreateControls()
    {
        yield return PlayerControls.Load(Canvas, "Controls");
        PlayerControls = PlayerControls.Instance!;
        PlayerControls.InputReady = OnPlayerInput;
        // A bot as the local player gives no touches or keys, so its input is taken from the
        // simulator.
        if (GetLocalPlayer().IsBot())
            PlayerControls.SetSourceType(InputSource.InputSimulator);
    }

    protected virtual IEnumerator CreateGameHud()
    {
        yield return GameHud.Load(Canvas);
        GameHud = GameHud.Instance!;
        GameHud.Initialize();
        GameHud.Open();
    }

    protected virtual IEnumerator CreateGameButtons()
    {
        yield return GameButtons.Load(Canvas, "GameButtons");
        GameButtons = GameButtons.Instance!;
        // Waited for, so that the buttons are set up before the chat step asks for ChatButton.
        yield return GameButtons.Initialize();
    }

    private IEnumerator CreateTeamSelectHud()
    {
        yield return TeamSelectHud.Load(Canvas);
        InitTeamSelectHud();
    }

    /// <summary>
    /// An override that leaves out the base call must initialize the screen and add the blocker
    /// itself, or the controls stay active behind the open team choice.
    /// </summary>
    protected virtual void InitTeamSelectHud()
    {
        var hud = TeamSelectHud.Instance!;
        hud.Initialize();
        hud.VisibilityChanged += DisableControlsHandler(hud);
    }

    /// <summary>
    /// SpectatorHud is created after the chat, so the second handler looks up its instance at each
    /// change and not while wiring. The log returns only if the chat has closed and no spectator
    /// screen is open; a spectator screen that does not exist yet counts as not open.
    /// </summary>
    protected virtual IEnumerator CreateChatHud()
    {
        yield return GameChatHud.Load(Canvas);
        var hud = GameChatHud.Instance!;
        hud.Initialize();
        var button = GameButtons.GetView<ChatButton>();
        button.Show();
        button.Down = hud.OpenIfClosed;
        hud.VisibilityChanged += DisableControlsHandler(hud);
        // The log lies below the chat and says the same.
        hud.VisibilityChanged += isVisible => GameLogsView.SetVisible(!isVisible && SpectatorHud.Instance is not { IsOpened: true });
    }

    private IEnumerator CreateWeaponBuyHud()
    {
        // Without a shop the step ends here and WeaponBuyHud stays null, so other code must check
        // it before use.
        if (!IsWeaponBuySupported)
            yield break;
        yield return WeaponBuyHud.Load(Canvas);
        WeaponBuyHud = WeaponBuyHud.Instance!;
        InitWeaponBuyHud();
    }

    /// <summary>Everybody may also buy what only the other team has elsewhere.</summary>
    protected virtual bool SellsToBothTeams => false;

    protected virtual void InitWeaponBuyHud()
    {
        WeaponBuyHud!.Init(this, ignoreTeam: SellsToBothTeams);
        GameButtons.GetView<WeaponBuyButton>().Clicked = OnWeaponBuyButton;
        WeaponBuyHud.VisibilityChanged += DisableControlsHandler(WeaponBuyHud);
    }

    protected virtual IEnumerator CreatePauseHud()
    {
        yield return PauseHud.Load(Canvas);
        PauseHud.Instance!.Initialize();
        // The pages are loaded into PauseHud, which therefore has to be there first.
        yield return PausePages.Load(PauseHud.Instance);
    }

    protected virtual IEnumerator CreateFinalHud()
    {
        yield return FinalHud.Load(Canvas);
        FinalHud.Instance!.Initialize();
        FinalHud.Instance.Closed = GameManager.Instance.ConfirmAndLeave;
    }

    protected virtual IEnumerator CreateSpectatorHud()
    {
        yield return SpectatorHud.Load(Canvas);
        SpectatorHud.Instance!.Initialize();
        SpectatorHud.Instance.NothingToSpectate = OnSpectatorHudAction;
    }

    /// <summary>While such a screen is open, the player cannot do anything.</summary>
    protected Action<bool> DisableControlsHandler(object screen) =>
        isVisible =>
        {
            // The screen itself is the key of its blocker. If the chat and the pause menu are both
            // open, closing the chat takes away the chat's blocker and leaves that of the menu.
            if (isVisible)
                PlayerControls.AddControlsBlocker(screen);
            else
                PlayerControls.RemoveControlsBlocker(screen);
        };

    private void InitMarkers()
    {
        // The list is filled before Initialize gets it, so an override of AddMarkerPresenters can
        // add presenters or leave some out.
        var presenters = new List<MarkerPresenter>();
        AddMarkerPresenters(presenters);
        MarkerControls.Instance!.Initialize(presenters, MainCamera);
    }

    /// <summary>Which signs stand over the things of the level.</summary>
    protected virtual void AddMarkerPresenters(List<MarkerPresenter> presenters) =>
        presenters.AddRange([new PlayerMarkerPresenter(), new WeaponMarkerPresenter(), new ObjectMarkerPresenter()]);

    // ---- their views ----

    /// <summary>All screens are there: takes the views that this match needs, and joins them to their buttons.</summary>
    protected virtual void InitHudViews()
    {
        KillFeedView.Show();
        GameLogsView.Show();
        InitStatistics();
        InitPause();
        PersonalGameStatsView.Comparer = GetPlayerComparer();
        InitRadar();
        // Stays behind InitRadar, because RadarView is one of the components handed to the
        // controls.
        RegisterHudComponents();
        GameHud.GetView<VotingInGameView>().Init();
    }

    protected virtual void InitStatistics()
    {
        var view = StatisticsView;
        view.SetGameModeAndLevel(GameModeLoader.LoadGameMode(GetGameMode()).LocalizedName, Level.DisplayName);
        view.SetSpectatorsCountVisible(IsGameTypeSet);
        view.SetMatchFailed(false, "");
        view.PlayerComparer = GetPlayerComparer();
        // Blocks the controls only while the scoreboard asks for the pointer; merely showing it
        // leaves them free, unlike the chat or the pause menu, which block for as long as they are
        // open.
        view.PointerWanted = DisableControlsHandler(view);
        view.VisibilityChanged += ClearBehindScoreboard;
        var button = GameButtons.GetView<StatisticsButton>();
        button.Show();
        (button.Down, button.Up) = (OnStatisticsButtonDown, OnStatisticsButtonUp);
    }

    /// <summary>Nothing shines through the scoreboard. The clock and the scores stay.</summary>
    private void ClearBehindScoreboard(bool isOpen)
    {
        // Colour hides the pieces without switching their objects off, so they keep their own
        // visible state, and white brings back just what was shown before.
        var color = isOpen ? Color.Clear : Color.White;
        foreach (var piece in (Component[])[PlayerControls, GameButtons, MarkerControls.Instance!, SpectatorHud.Instance!])
            piece.SceneObject.GetOrAdd<CanvasGroup>().Color = color;
        // The pieces of GameHud are coloured one by one, since colouring GameHud as a whole would
        // also hide the scoreboard. Only direct children are visited, and each must carry a View.
        for (var i = 0; i < GameHud.Transform.ChildCount; i++)
        {
            var view = GameHud.Transform.GetChild(i).GetComponent<View>();
            if (view != StatisticsView && view != TeamGameStatsView && view != PersonalGameStatsView)
                view!.SceneObject.GetOrAdd<CanvasGroup>().Color = color;
        }
    }

    /// <summary>
    /// The scoreboard is shown while the button is held; the release hides it again unless it is
    /// frozen.
    /// </summary>
    protected virtual void OnStatisticsButtonDown() => StatisticsView.Show();

    /// <summary>What the match itself shows stays.</summary>
    protected virtual void OnStatisticsButtonUp()
    {
        if (!StatisticsView.IsFrozen)
            StatisticsView.Hide();
    }

    protected virtual void InitPause()
    {
        var (hud, button) = (PauseHud.Instance!, GameButtons.GetView<PauseButton>());
        button.Show();
        button.Clicked = hud.OpenIfClosed;
        hud.VisibilityChanged += DisableControlsHandler(hud);
        hud.VisibilityChanged += isVisible => button.SetVisible(!isVisible);
        hud.VisibilityChanged += _ => button.SetUnreadCount(hud.UnreadMessagesCount);
        hud.MessagesChanged = () => button.SetUnreadCount(hud.UnreadMessagesCount);
        // The handlers above run only on later changes, so the first count has to be set here.
        button.SetUnreadCount(hud.UnreadMessagesCount);
        // Both conditions are read once, while the menu is being set up; a mode in which they
        // change during the match has to call these setters again.
        hud.SetChangeTeamVisible(CanChangeTeam);
        hud.SetVoteVisible(IsVoteSupported);
        hud.ChangeTeamRequested = () =>
        {
            // Closing first takes away the menu's blocker and shows the pause button again; the
            // team choice then adds a blocker of its own.
            hud.Close();
            TeamSelectHud.Instance!.OpenIfClosed();
        };
        hud.ExitRequested = GameManager.Instance.ConfirmAndLeave;
    }

    protected virtual void InitRadar()
    {
        var view = RadarView;
        view.Init(Level.Schema, MaxPlayers);
        // The large radar lasts only as long as the button is held.
        var button = GameButtons.GetView<RadarButton>();
        button.Show();
        (button.Down, button.Up) = (() => view.FullVersion = true, () => view.FullVersion = false);
    }

    /// <summary>Of both teams, wherever they stand.</summary>
    public void ShowTeamScores()
    {
        // The scores are read once and written to both views, so the small display and the
        // scoreboard agree: with 5 for Ct and 3 for Tr, both show 5 and 3. Needs a joined room.
        var room = PhotonNetwork.room!;
        var (ct, tr) = (room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr));
        TeamGameStatsView.SetCtScore(ct);
        TeamGameStatsView.SetTrScore(tr);
        StatisticsView.SetCtScore(ct);
        StatisticsView.SetTrScore(tr);
    }

    private void RegisterHudComponents()
    {
        // The default list also takes in inactive buttons, so one that is shown only later is
        // already registered and follows the watched player.
        foreach (var piece in GetHudComponents())
            PlayerControls.Hud.AddComponent(piece);
    }

    /// <summary>Pieces of the display that follow whoever is watched.</summary>
    protected virtual List<IHudComponent> GetHudComponents() =>
        [RadarView, .. GameButtons.GetComponentsInChildren<IHudComponent>(inactive: true)];

    /// <summary>Once a frame, before the local player does what it says.</summary>
    protected virtual void OnPlayerInput(PlayerInput input) { }

    /// <summary>Asks whether he really wants to leave.</summary>
    public virtual Dialog CreateExitDialog() =>
        Dialogs.Confirm(Texts.Get("Common/Confirmation"), Texts.Get("Dialogs/ExitGameConfirmation"));
}
