using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI.Statistics;
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// The scoreboard. During the match it is visible while its key is held, and it is updated. At half-time and at the end of the match it
/// is frozen.
/// </summary>
public sealed class StatisticsView : GameHudView, IPlayerPropertiesListener
{
    private const int RightButton = 1;

    private static readonly string[] _propertyKeys =
    [
        MatchKeys.Team,
        MatchKeys.IsDeath,
        MatchKeys.Score,
        MatchKeys.Kills,
        MatchKeys.Deaths,
        MatchKeys.Ping,
        MatchKeys.Money,
        MatchKeys.Mvp,
    ];

    /// <summary>Darkens the match behind the scoreboard.</summary>
    [Field]
    private SceneObject _ground = null!;

    [Field]
    private StatisticsHeaderView _header = null!;

    [Field]
    private StatisticsPlayersView _ctPlayerStatistics = null!;

    [Field]
    private StatisticsPlayersView _trPlayerStatistics = null!;

    [Field]
    private PlayerActionPopupMenu _popupMenu = null!;

    /// <summary>Whether it shows a past moment. Then it is not updated and stays open when the key is released.</summary>
    public bool IsFrozen { get; private set; }

    /// <summary>Whether the money of the player's own team is shown.</summary>
    public bool ShowMoney { get; set; }

    public IComparer<PhotonPlayer> PlayerComparer { get; set; } = new PlayerScoreComparer();

    public string[] PropertyKeys => _propertyKeys;

    /// <summary>
    /// Called when the player wants to click on the scoreboard, so that the mouse is released. Called again when it closes.
    /// </summary>
    public Action<bool>? PointerWanted { get; set; }

    protected override void OnInit()
    {
        base.OnInit();
        _ctPlayerStatistics.PlayerClicked = _trPlayerStatistics.PlayerClicked = (player, e) =>
            _popupMenu.Show(player, e.Position.X, e.Position.Y, preferRight: true);
    }

    protected override void OnFrame()
    {
        if (IsVisible && !IsFrozen && Input.MouseDown(RightButton))
            PointerWanted?.Invoke(true);
    }

    protected override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        if (visible)
            return;
        _popupMenu.Hide();
        PointerWanted?.Invoke(false);
    }

    public override void Show()
    {
        if (IsVisible)
            return;
        base.Show();
        Refresh();
    }

    /// <summary>Stays until <see cref="HideScores"/>. If the scoreboard is open already, it keeps its content.</summary>
    public void ShowScores(int ctScore, int trScore)
    {
        if (IsVisible)
            return;
        Show();
        SetCtScore(ctScore);
        SetTrScore(trScore);
        IsFrozen = true;
    }

    /// <summary>Moves the scoreboard to another screen, which has its own background and leaves the mouse free.</summary>
    public void MoveTo(Transform place)
    {
        Transform.SetParent(place, keepWorld: false);
        _ground.SetActive(false);
        PointerWanted?.Invoke(false);
    }

    public void HideScores()
    {
        IsFrozen = false;
        Hide();
    }

    /// <summary>Shows the players as they were at the end of the match.</summary>
    public void ShowFinalPlayers(PhotonPlayer[] players, bool isRankMode)
    {
        (IsFrozen, ShowMoney) = (true, false);
        Refresh(players.OrderByScore(), isRankMode);
    }

    public void Refresh()
    {
        if (IsFrozen)
            return;
        // Players who have lost the connection stay in the list until they die.
        var players = PhotonNetwork.playerList.Where(player => !player.IsInactive || !player.IsDead());
        Refresh([.. players.OrderByDescending(player => player, PlayerComparer)], isRankMode: false);
    }

    public void OnPlayerPropertiesChanged(PhotonPlayer player, Hashtable changes) => Refresh();

    private void Refresh(PhotonPlayer[] ordered, bool isRankMode)
    {
        _ctPlayerStatistics.Refresh(ordered.GetByTeamEnumerable(Team.Ct), ShowMoney, isRankMode, marksStates: !IsFrozen);
        _trPlayerStatistics.Refresh(ordered.GetByTeamEnumerable(Team.Tr), ShowMoney, isRankMode, marksStates: !IsFrozen);
        _header.SetRound(PhotonNetwork.room?.GetRound() ?? 0);
        if (_header.IsSpectatorsCountVisible)
            _header.SetSpectatorsCount(ordered.GetByTeamEnumerable(Team.Spectator).Count());
    }

    public void SetStateIconProvider(Func<PhotonPlayer, Sprite?> provider) =>
        _ctPlayerStatistics.StateIconProvider = _trPlayerStatistics.StateIconProvider = provider;

    public void SetCtScore(int score) => _ctPlayerStatistics.SetScore(score);

    public void SetTrScore(int score) => _trPlayerStatistics.SetScore(score);

    /// <summary>For modes with personal scores.</summary>
    public void ClearScores()
    {
        _ctPlayerStatistics.ClearScore();
        _trPlayerStatistics.ClearScore();
    }

    /// <summary>Sets the title of a team. Ignores players without a team.</summary>
    public void SetTeamTitle(Team team, string title) => GetSide(team)?.SetTitle(title);

    /// <summary>Shows that a team has won or surrendered.</summary>
    public void SetTeamMark(Team team, string text) => GetSide(team)?.SetMark(text);

    private StatisticsPlayersView? GetSide(Team team) =>
        team switch
        {
            Team.Ct => _ctPlayerStatistics,
            Team.Tr => _trPlayerStatistics,
            _ => null,
        };

    public void SetDescription(string text) => _header.SetDescription(text);

    /// <param name="goal">How the match is won.</param>
    public void SetGameModeAndLevel(string mode, string goal, string level)
    {
        IsFrozen = false;
        _header.SetGameModeAndLevel(mode, goal, level);
    }

    public void SetMatchFailed(bool failed, string text) => _header.SetMatchFailed(failed, text);

    public void SetSpectatorsCountVisible(bool visible) => _header.SetSpectatorsCountVisible(visible);
}
