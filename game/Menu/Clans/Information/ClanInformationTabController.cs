/*
 * Opens the clan page's header and its tabs together. OnInitialize pairs each button of the tab
 * bar with a tab controller, so that the bar can later be told which controller to select. Opening
 * the page starts the header's updates and selects the members tab, and closing it undoes both.
 */
using Korvanth.Vashmere.Main.Clan.Members;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Clan.Information;

/// <summary>Details of the player's clan, with tabs for members, log and settings.</summary>
public sealed class ClanInformationTabController : TabController<ClanInformationTabController>
{
    [Field]
    private ClanInformationTabBar _tabBar = null!;

    [Field]
    private OwnClanView _ownClanView = null!;

    [Field]
    private ClanMembersTabController _membersTabController = null!;

    [Field]
    private ClanActivityTabController _activityTabController = null!;

    [Field]
    private ClanSettingsTabController _settingsTabController = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _tabBar.Add(_tabBar.MembersButton, _membersTabController);
        _tabBar.Add(_tabBar.ActivityButton, _activityTabController);
        _tabBar.Add(_tabBar.SettingsButton, _settingsTabController);
    }

    protected override void OnOpen()
    {
        _ownClanView.Open();
        // The page starts on the members tab each time, whichever tab was selected when it last
        // closed.
        _tabBar.Select(_membersTabController);
    }

    protected override void OnClose()
    {
        // Needed to match Open, which registers the header for clan events.
        _ownClanView.Close();
        _tabBar.Deselect();
    }
}

public sealed class ClanInformationTabBar : TabBar
{
    [Field]
    private TabButton _membersButton = null!;

    [Field]
    private TabButton _activityButton = null!;

    [Field]
    private TabButton _settingsButton = null!;

    public TabButton MembersButton => _membersButton;
    public TabButton ActivityButton => _activityButton;
    public TabButton SettingsButton => _settingsButton;
}
