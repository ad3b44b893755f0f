using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>
/// The final screen of a match: first the scoreboard, then rewards and ranks. A tab appears when its page has something to show.
/// </summary>
public sealed class FinalHud : Hud<FinalHud>
{
    [Field]
    private FinalTabBar _finalTabBar = null!;

    [Field]
    private FinalStatisticsHud _statistics = null!;

    [Field]
    private FinalRankUpHud _rankUp = null!;

    [Field]
    private FinalResultsHud _results = null!;

    [Field]
    private Button _closeButton = null!;

    [Field]
    private Label _outcomeText = null!;

    [Field]
    private Color _wonColor;

    [Field]
    private Color _lostColor;

    public FinalResultsHud Results => _results;

    /// <summary>Called when the player wants to close the screen. It stays open until they leave the match.</summary>
    public Action? Closed { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _finalTabBar.AddStatisticsTab(_statistics);
        _finalTabBar.AddRankUpTab(_rankUp);
        _finalTabBar.AddResultsTab(_results);
        _finalTabBar.SetTabButtonVisible(_rankUp, false);
        _finalTabBar.SetTabButtonVisible(_results, false);
        _closeButton.Clicked += () => Closed?.Invoke();
    }

    /// <summary>Shows the result above all pages. The score of the player's team comes first.</summary>
    public void ShowOutcome(MatchResult result, Team team, int ctScore, int trScore)
    {
        var isPlaying = team is Team.Ct or Team.Tr;
        var hasWon = result.Team == team;
        var outcome =
            result.IsDraw ? "Statistics/Draw"
            : !isPlaying
                ? result.Team == Team.Ct ? "Winners/CounterTerroristsWin"
                    : "Winners/TerroristsWin"
            : hasWon ? "FinalHud/Victory"
            : "FinalHud/Defeat";
        var (own, other) = team == Team.Tr ? (trScore, ctScore) : (ctScore, trScore);
        _outcomeText.Text = $"{Texts.Get(outcome)}  {own} : {other}";
        _outcomeText.Color =
            result.IsDraw || !isPlaying ? Color.White
            : hasWon ? _wonColor
            : _lostColor;
    }

    /// <summary>Shows the result of a match without teams above all pages.</summary>
    /// <param name="place">0 for spectators.</param>
    public void ShowPlace(int place, int players)
    {
        _outcomeText.Text = place > 0 ? TextUtils.Format(Texts.Get("FinalHud/Place"), place, players) : "";
        _outcomeText.Color = place == 1 ? _wonColor : Color.White;
    }

    public void ShowStatistics(StatisticsView view)
    {
        Open(view);
        _finalTabBar.Select(_statistics);
    }

    /// <summary>Shows the new rank after a ranked match.</summary>
    public void ShowRankUp(RankAssigmentResult result, IRankProvider ranks)
    {
        _finalTabBar.SetTabButtonVisible(_rankUp, true);
        OpenIfClosed();
        _rankUp.Open(result, ranks);
    }

    public void ShowResults(StatisticsView view)
    {
        _finalTabBar.SetTabButtonVisible(_results, true);
        Open(view);
        _finalTabBar.Select(_results);
    }

    /// <summary>Begins to write in the chat of the results, if the player sees it.</summary>
    public void BeginWriting()
    {
        if (_results.IsOpened && _results.ChatMessagesView.IsVisible)
            _results.ChatMessagesView.BeginWriting();
    }

    /// <summary>Opens the screen. The first call adds the scoreboard.</summary>
    private void Open(StatisticsView view)
    {
        if (IsOpened)
            return;
        // The chat of the results continues with what the player was writing.
        if (GameChatHud.Instance is { IsOpened: true } chat)
            _results.ChatMessagesView.Draft = chat.Draft;
        // Close all other screens, because the match is over.
        TeamSelectHud.Instance.IfAlive()?.Close();
        WeaponBuyHud.Instance.IfAlive()?.Close();
        PauseHud.Instance.IfAlive()?.Close();
        GameChatHud.Instance.IfAlive()?.Close();
        SpectatorHud.Instance.IfAlive()?.Close();
        _statistics.SetStatisticsView(view);
        Open();
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}

public sealed class FinalTabBar : TabBar
{
    [Field]
    private TabButton _statisticsTab = null!;

    [Field]
    private TabButton _rankUpTab = null!;

    [Field]
    private TabButton _resultsTab = null!;

    public void AddStatisticsTab(FinalStatisticsHud tab) => Add(_statisticsTab, tab);

    public void AddRankUpTab(FinalRankUpHud tab) => Add(_rankUpTab, tab);

    public void AddResultsTab(FinalResultsHud tab) => Add(_resultsTab, tab);
}

/// <summary>The tab that contains the match's scoreboard.</summary>
public sealed class FinalStatisticsHud : TabController<FinalStatisticsHud>
{
    [Field]
    private Transform _place = null!;

    public void SetStatisticsView(StatisticsView view)
    {
        view.MoveTo(_place);
        view.Show();
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}

/// <summary>The tab for the results, which the final states show one after the other.</summary>
public sealed class FinalResultsHud : TabController<FinalResultsHud>
{
    [Field]
    private RankUpView _rankUpView = null!;

    [Field]
    private LevelUpView _levelUpView = null!;

    [Field]
    private RankAssignmentView _rankAssignmentView = null!;

    [Field]
    private OwnResultView _ownResultView = null!;

    [Field]
    private RewardView _rewardView = null!;

    [Field]
    private ChatMessagesView _chatMessagesView = null!;

    [Field]
    private NextLevelVotingView _nextLevelVotingView = null!;

    [Field]
    private WaitForNextGameView _waitForNextGameView = null!;

    public RankUpView RankUpView => _rankUpView;
    public LevelUpView LevelUpView => _levelUpView;
    public RankAssignmentView RankAssignmentView => _rankAssignmentView;
    public OwnResultView OwnResultView => _ownResultView;
    public RewardView RewardView => _rewardView;
    public ChatMessagesView ChatMessagesView => _chatMessagesView;
    public NextLevelVotingView NextLevelVotingView => _nextLevelVotingView;
    public WaitForNextGameView WaitForNextGameView => _waitForNextGameView;

    public override void Initialize()
    {
        base.Initialize();
        _rankUpView.Hide();
        _levelUpView.Hide();
        _rankAssignmentView.Hide();
        _ownResultView.Hide();
        _rewardView.Hide();
        _chatMessagesView.Hide();
        _nextLevelVotingView.Hide();
        _waitForNextGameView.Hide();
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}
