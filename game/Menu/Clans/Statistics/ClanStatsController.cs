/*
 * Holds the three statistics tabs of a clan and hands them its data. SetProfileData has to come
 * before opening, since OnOpen selects a default tab and the tabs read the data when they open. To
 * show new data while the frame is open, SetProfileData is followed by RefreshCurrentTab.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Clan.Statistics;

/// <summary>The statistics of any clan, with tabs for an overview, the season and the matches.</summary>
public sealed class ClanStatsController : FrameController
{
    [Field]
    private ClanStatsTabBar _clanStatsTabBar = null!;

    [Field]
    private GeneralStatsTabController _generalStatsTabController = null!;

    [Field]
    private ClanSeasonStatsTabController _clanSeasonStatsTabController = null!;

    [Field]
    private ClanMatchesTabController _matchesTabController = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _clanStatsTabBar.Add(_clanStatsTabBar.ClanMainStatisticsButton, _generalStatsTabController);
        _clanStatsTabBar.Add(_clanStatsTabBar.ClanDeepStatisticsClanButton, _clanSeasonStatsTabController);
        _clanStatsTabBar.Add(_clanStatsTabBar.MatchesButton, _matchesTabController);
    }

    /// <summary>Sets the clan. Call <see cref="RefreshCurrentTab"/> to update a tab that is already open.</summary>
    public void SetProfileData(ClanProfileData data)
    {
        // Sets all three tabs, not just the current one, because no data is passed when the player
        // switches later. A tab added in OnInitialize has to be listed here too.
        foreach (var tab in (ClanBaseStatsController[])[_generalStatsTabController, _clanSeasonStatsTabController, _matchesTabController])
            tab.SetProfileData(data);
    }

    public void RefreshCurrentTab()
    {
        // The pattern doesn't match null, so nothing happens while no tab is selected.
        if (_clanStatsTabBar.CurrentTab is ClanBaseStatsController tab)
            tab.Refresh();
    }

    protected override void OnOpen() => _clanStatsTabBar.SelectDefault();

    protected override void OnClose() => _clanStatsTabBar.Deselect();
}

public sealed class ClanStatsTabBar : TabBar
{
    [Field]
    private TabButton _clanMainStatisticsButton = null!;

    [Field]
    private TabButton _clanDeepStatisticsClanButton = null!;

    [Field]
    private TabButton _matchesButton = null!;

    public TabButton ClanMainStatisticsButton => _clanMainStatisticsButton;
    public TabButton ClanDeepStatisticsClanButton => _clanDeepStatisticsClanButton;
    public TabButton MatchesButton => _matchesButton;
}
