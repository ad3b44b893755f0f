using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>The statistics of a profile, with tabs for ranked matches, other matches and the match history.</summary>
public sealed class StatsMainController : FrameController
{
    [Field]
    private StatsTabBar _statsTabBar = null!;

    [Field]
    private CompetitiveStatsTabController _competitiveStatsTabController = null!;

    [Field]
    private CommonStatsTabController _commonStatsTabController = null!;

    [Field]
    private MatchesTabController _matchesTabController = null!;

    public override void Initialize()
    {
        base.Initialize();
        _statsTabBar.Add(_statsTabBar.CompetitiveStatsButton, _competitiveStatsTabController);
        _statsTabBar.Add(_statsTabBar.CommonStatsButton, _commonStatsTabController);
        _statsTabBar.Add(_statsTabBar.MatchesButton, _matchesTabController);
    }

    /// <summary>Sets the player. The tabs show them when they are opened the next time.</summary>
    public void SetProfile(PlayerProfile profile)
    {
        foreach (var tab in (BaseStatsController[])[_competitiveStatsTabController, _commonStatsTabController, _matchesTabController])
            tab.SetProfile(profile);
    }

    /// <summary>The first tab has only zeros until the player has played a ranked match.</summary>
    protected override void OnOpen()
    {
        if (_commonStatsTabController.Profile.Stats.GetPlayedMatches() == 0)
            _statsTabBar.Select(_commonStatsTabController);
        else
            _statsTabBar.SelectDefault();
    }

    protected override void OnClose() => _statsTabBar.Deselect();
}

public sealed class StatsTabBar : TabBar
{
    [Field]
    private TabButton _competitiveStatsButton = null!;

    [Field]
    private TabButton _commonStatsButton = null!;

    [Field]
    private TabButton _matchesButton = null!;

    public TabButton CompetitiveStatsButton => _competitiveStatsButton;
    public TabButton CommonStatsButton => _commonStatsButton;
    public TabButton MatchesButton => _matchesButton;
}
