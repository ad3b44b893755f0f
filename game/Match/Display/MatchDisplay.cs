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

/// <summary>Creates the screens of a match and handles their buttons. Modes can show, hide and extend them.</summary>
public sealed class MatchDisplay(GameController match)
{
    public PlayerControls PlayerControls { get; private set; } = null!;
    public GameHud GameHud { get; private set; } = null!;
    public GameButtons GameButtons { get; private set; } = null!;

    public TeamGameStatsView TeamGameStatsView => GameHud.GetView<TeamGameStatsView>();
    public PersonalGameStatsView PersonalGameStatsView => GameHud.GetView<PersonalGameStatsView>();
    public StatisticsView StatisticsView => GameHud.GetView<StatisticsView>();
    public AlertView AlertView => GameHud.GetView<AlertView>();
    public KillFeedView KillFeedView => GameHud.GetView<KillFeedView>();
    public WhoKillView WhoKillView => GameHud.GetView<WhoKillView>();
    public ScreenshotView ScreenshotView => GameHud.GetView<ScreenshotView>();
    public GameLogsView GameLogsView => GameHud.GetView<GameLogsView>();
    public RadarView RadarView => GameHud.GetView<RadarView>();

    /// <summary>Whether the screens exist. While the match is loading, players can already join and leave.</summary>
    public bool IsBuilt => GameHud is { IsInitialized: true };

    private static Transform Canvas => GameHudContainer.Instance!.Transform;

    public IEnumerator Create()
    {
        yield return CreateControls();
        yield return CreateGameHud();
        yield return CreateGameButtons();
        yield return TeamSelectHud.Load(Canvas);
        TeamSelectHud.Instance!.Initialize();
        TeamSelectHud.Instance.VisibilityChanged += DisableControlsHandler(TeamSelectHud.Instance);
        yield return CreateChatHud();
        if (match.Shop != null)
            yield return CreateWeaponBuyHud(match.Shop);
        yield return PauseHud.Load(Canvas);
        PauseHud.Instance!.Initialize();
        yield return PausePages.Load(PauseHud.Instance);
        yield return FinalHud.Load(Canvas);
        FinalHud.Instance!.Initialize();
        FinalHud.Instance.Closed = GameManager.Instance.ConfirmAndLeave;
        yield return SpectatorHud.Load(Canvas);
        SpectatorHud.Instance!.Initialize();
        SpectatorHud.Instance.NothingToSpectate = match.OnSpectatorHudAction;
        SpectatorHud.Instance.Transform.SetFirst();
        GameButtons.Transform.SetFirst();
        PlayerControls.Transform.SetFirst();
        PlayerControls.SetPlayer(null);
        yield return MarkerControls.Create(Canvas);
        MarkerControls.Instance!.Initialize(
            [new PlayerMarkerPresenter(), new WeaponMarkerPresenter(), new ObjectMarkerPresenter(), new WaypointPresenter()],
            match.MainCamera
        );
        MarkerControls.Instance.HasNotice = () => GameHud.GetView<GameStateView>().IsVisible || GameHud.GetView<MatchStateView>().IsVisible;
        MarkerControls.Instance.HasProgress = () => GameHud.GetView<MatchProgressView>().IsVisible;
    }

    private IEnumerator CreateControls()
    {
        yield return PlayerControls.Load(Canvas, PlayerControls.Scene);
        PlayerControls = PlayerControls.Instance!;
        PlayerControls.InputReady = match.OnPlayerInput;
        if (match.GetLocalPlayer().IsBot())
            PlayerControls.SetSourceType(InputSource.InputSimulator);
    }

    private IEnumerator CreateGameHud()
    {
        yield return GameHud.Load(Canvas);
        GameHud = GameHud.Instance!;
        GameHud.Initialize();
        GameHud.Open();
        // The picture of the killer fills the whole window, and stays behind the scoreboard, which hides the rest of this display.
        ScreenshotView.Detach();
    }

    private IEnumerator CreateGameButtons()
    {
        yield return GameButtons.Load(Canvas, nameof(GameButtons));
        GameButtons = GameButtons.Instance!;
        yield return GameButtons.Initialize();
    }

    private IEnumerator CreateChatHud()
    {
        yield return GameChatHud.Load(Canvas);
        var hud = GameChatHud.Instance!;
        hud.Initialize();
        var button = GameButtons.GetView<ChatButton>();
        button.Show();
        button.Down = OpenChat;
        hud.VisibilityChanged += DisableControlsHandler(hud);
        // Hide the log while the chat is open, because it is below the chat and repeats its messages.
        hud.VisibilityChanged += isVisible => GameLogsView.SetVisible(!isVisible && SpectatorHud.Instance is not { IsOpened: true });
    }

    /// <summary>Closes the buy screen, because teams agree on what to buy. The results have a chat of their own.</summary>
    private void OpenChat()
    {
        if (FinalHud.Instance is { IsOpened: true } results)
            results.BeginWriting();
        // Behind another screen, the player would write unseen.
        else if (GameHud.IsVisible)
        {
            WeaponBuyHud.Instance.IfAlive()?.Close();
            GameChatHud.Instance!.OpenIfClosed();
        }
    }

    private IEnumerator CreateWeaponBuyHud(WeaponShop shop)
    {
        yield return WeaponBuyHud.Load(Canvas);
        var hud = WeaponBuyHud.Instance!;
        hud.Init(shop);
        GameButtons.GetView<WeaponBuyButton>().Clicked = shop.OnWeaponBuyButton;
        hud.VisibilityChanged += DisableControlsHandler(hud);
    }

    /// <summary>Returns a handler that blocks the player's controls while this screen is open.</summary>
    public Action<bool> DisableControlsHandler(object screen) =>
        isVisible =>
        {
            if (isVisible)
                PlayerControls.AddControlsBlocker(screen);
            else
                PlayerControls.RemoveControlsBlocker(screen);
        };

    /// <summary>Shows the views that every match needs, and connects them to their buttons.</summary>
    public void InitViews()
    {
        KillFeedView.Show();
        GameLogsView.Show();
        InitStatistics();
        InitPause();
        PersonalGameStatsView.Comparer = match.GetPlayerComparer();
        InitRadar();
        AddComponent(RadarView);
        foreach (var component in GameButtons.GetComponentsInChildren<IHudComponent>(inactive: true))
            AddComponent(component);
        GameHud.GetView<VotingInGameView>().Init();
    }

    /// <summary>Adds a component to the display of the watched player.</summary>
    public void AddComponent(IHudComponent component) => PlayerControls.Hud.AddComponent(component);

    private void InitStatistics()
    {
        var view = StatisticsView;
        var mode = GameModeLoader.LoadGameMode(match.GetGameMode());
        view.SetGameModeAndLevel(mode.LocalizedName, mode.LocalizedDescription, match.Level.DisplayName);
        GameHud.GetView<MatchStateView>().Goal = mode.LocalizedDescription;
        view.SetSpectatorsCountVisible(match.IsGameTypeSet);
        view.SetMatchFailed(false, "");
        view.PlayerComparer = match.GetPlayerComparer();
        view.PointerWanted = DisableControlsHandler(view);
        view.VisibilityChanged += ClearBehindScoreboard;
        var button = GameButtons.GetView<StatisticsButton>();
        button.Show();
        button.Down = view.Show;
        button.Up = () =>
        {
            // At the end of a match the scoreboard cannot be closed.
            if (!view.IsFrozen)
                view.Hide();
        };
    }

    /// <summary>Hides everything that would be visible behind the scoreboard, except the clock and the scores.</summary>
    private void ClearBehindScoreboard(bool isOpen)
    {
        var color = isOpen ? Color.Clear : Color.White;
        foreach (var screen in (Component[])[PlayerControls, GameButtons, MarkerControls.Instance!, SpectatorHud.Instance!])
            screen.SceneObject.GetOrAdd<CanvasGroup>().Color = color;
        for (var i = 0; i < GameHud.Transform.ChildCount; i++)
        {
            var view = GameHud.Transform.GetChild(i).GetComponent<View>();
            if (view != StatisticsView && view != TeamGameStatsView && view != PersonalGameStatsView)
                view!.SceneObject.GetOrAdd<CanvasGroup>().Color = color;
        }
    }

    private void InitPause()
    {
        var (hud, button) = (PauseHud.Instance!, GameButtons.GetView<PauseButton>());
        button.Show();
        button.Clicked = hud.OpenIfClosed;
        hud.VisibilityChanged += DisableControlsHandler(hud);
        hud.VisibilityChanged += isVisible => button.SetVisible(!isVisible);
        hud.VisibilityChanged += _ => button.SetUnreadCount(hud.UnreadMessagesCount);
        hud.MessagesChanged = () => button.SetUnreadCount(hud.UnreadMessagesCount);
        button.SetUnreadCount(hud.UnreadMessagesCount);
        hud.SetChangeTeamVisible(match.CanChangeTeam);
        hud.SetVoteVisible(match.IsVoteSupported);
        hud.ChangeTeamRequested = () =>
        {
            hud.Close();
            TeamSelectHud.Instance!.OpenIfClosed();
        };
        hud.ExitRequested = GameManager.Instance.ConfirmAndLeave;
    }

    /// <summary>The match is over, so everybody stays in their team.</summary>
    public void CloseTeams()
    {
        TeamSelectHud.Instance!.Close();
        PauseHud.Instance!.SetChangeTeamVisible(false);
    }

    private void InitRadar()
    {
        var view = RadarView;
        view.Init(match.Level.Schema, match.MaxPlayers);
        var button = GameButtons.GetView<RadarButton>();
        button.Show();
        (button.Down, button.Up) = (() => view.FullVersion = true, () => view.FullVersion = false);
    }

    /// <summary>Updates the team scores at the top of the screen and on the scoreboard.</summary>
    public void ShowTeamScores()
    {
        if (match.IsFreeForAll)
        {
            StatisticsView.ClearScores();
            return;
        }
        var room = PhotonNetwork.room!;
        var (ct, tr) = (room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr));
        TeamGameStatsView.SetCtScore(ct);
        TeamGameStatsView.SetTrScore(tr);
        StatisticsView.SetCtScore(ct);
        StatisticsView.SetTrScore(tr);
    }

    /// <summary>Logs a player's action for all to see.</summary>
    public void LogPlayer(PhotonPlayer player, string text)
    {
        if (IsBuilt)
            GameLogsView.AddPlayerMessage(player, text);
    }

    /// <summary>Logs why a player is removed.</summary>
    public void LogBan(PhotonPlayer player, string reason)
    {
        if (IsBuilt)
            GameLogsView.AddBanMessage(player, reason);
    }

    /// <summary>Updates the players after one of them has joined or left.</summary>
    public void RefreshPlayers()
    {
        RefreshPlayer(null, null);
        GameChatHud.Instance.IfAlive()?.RefreshIfOpen();
    }

    /// <param name="player">Null for everybody.</param>
    public void RefreshPlayer(PhotonPlayer? player, Hashtable? changes)
    {
        if (IsBuilt)
            GameHud.OnPlayerPropertiesChanged(player, changes);
        if (PauseHud.Instance is { IsOpened: true } pause)
            pause.Refresh();
    }
}
