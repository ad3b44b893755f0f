using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Takes over the screen when a match has ended: how everybody stood, then what comes of it. Each page gets its tab when it has something to show.</summary>
public sealed class FinalHud : Hud<FinalHud>
{
    [Field]
    private FinalTabBar _finalTabBar = null!;

    [Field]
    private FinalStatisticsHud _statistics = null!;

    [Field]
    private FinalResultsHud _results = null!;

    [Field]
    private Button _closeButton = null!;

    public FinalResultsHud Results => _results;

    /// <summary>The player has had enough. The screen stays until the match is left.</summary>
    public Action? Closed { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _finalTabBar.AddStatisticsTab(_statistics);
        _finalTabBar.AddResultsTab(_results);
        _finalTabBar.SetTabButtonVisible(_results, false);
        _closeButton.Clicked += () => Closed?.Invoke();
    }

    public void ShowStatistics(StatisticsView view)
    {
        Open(view);
        _finalTabBar.Select(_statistics);
    }

    public void ShowResults(StatisticsView view)
    {
        _finalTabBar.SetTabButtonVisible(_results, true);
        Open(view);
        _finalTabBar.Select(_results);
    }

    /// <summary>Whoever opens it first brings the scoreboard along.</summary>
    private void Open(StatisticsView view)
    {
        if (IsOpened)
            return;
        // Nothing else is of any use any more.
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
    private TabButton _resultsTab = null!;

    public void AddStatisticsTab(FinalStatisticsHud tab) => Add(_statisticsTab, tab);

    public void AddResultsTab(FinalResultsHud tab) => Add(_resultsTab, tab);
}

/// <summary>The match's own scoreboard moves here.</summary>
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

/// <summary>What the final states of the match show, one after the other.</summary>
public sealed class FinalResultsHud : TabController<FinalResultsHud>
{
    [Field]
    private RewardView _rewardView = null!;

    [Field]
    private ChatMessagesView _chatMessagesView = null!;

    [Field]
    private NextLevelVotingView _nextLevelVotingView = null!;

    [Field]
    private WaitForNextGameView _waitForNextGameView = null!;

    public RewardView RewardView => _rewardView;
    public ChatMessagesView ChatMessagesView => _chatMessagesView;
    public NextLevelVotingView NextLevelVotingView => _nextLevelVotingView;
    public WaitForNextGameView WaitForNextGameView => _waitForNextGameView;

    public override void Initialize()
    {
        base.Initialize();
        _rewardView.Hide();
        _chatMessagesView.Hide();
        _nextLevelVotingView.Hide();
        _waitForNextGameView.Hide();
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}
