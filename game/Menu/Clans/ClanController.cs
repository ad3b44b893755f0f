/*
 * Switches between the clan sub-tabs according to whether the player is in a clan and may accept
 * members, both of which are read from the clan service and roles when needed, not stored here.
 * Initialize fills the tab bar and starts the listeners for members, requests and roles, which run
 * until Deinitialize, so notifications do not depend on the page being open. Listeners for the
 * player's own joining, leaving or being kicked run only between OnOpen and OnClose. Handlers
 * refresh the buttons first and then choose a tab if the current one may no longer fit.
 */
using Korvanth.Vashmere.Main.Clan.Find;
using Korvanth.Vashmere.Main.Clan.Information;
using Korvanth.Vashmere.Main.Clan.Requests;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The page of the player's clan. A player without a clan can find or create one here. It also shows notifications about the clan.</summary>
public sealed class ClanController : TabController<ClanController>, IReselectableTab, IPlayTab
{
    [Field]
    private ClanTabBar _clanTabBar = null!;

    [Field]
    private NoneClanTabController _noneClanTabController = null!;

    [Field]
    private ClanTabController _clanTabController = null!;

    [Field]
    private FindClanTabController _findClanTabController = null!;

    [Field]
    private ClanRequestsTabController _clanRequestsTabController = null!;

    [Field]
    private ClanInformationTabController _clanInformationTabController = null!;

    /// <summary>
    /// Set in Initialize. NotificationCount and the tab selection read it, so they can't be used
    /// before that.
    /// </summary>
    private ZenkClanService _clans = null!;

    public PlayButton PlayButton => _clanTabController.LobbyController.StartButton;

    public ZenkLobby? Lobby => _clanTabController.LobbyController.ActiveLobby;

    public bool ShowsTerrace => Lobby != null && _clanTabBar.CurrentTab == (ITabController)_clanTabController;

    /// <summary>The number of requests. It is 0 for members who can't answer them.</summary>
    public override int NotificationCount => SeesRequests ? _clanRequestsTabController.NotificationCount : 0;

    private static bool MayAccept => ClanRoles.HasMyPermission(ZenkClanMemberRolePermission.AcceptMember);

    /// <summary>
    /// True for a player without a clan, and for a member with the AcceptMember permission. For a
    /// member without it, NotificationCount is 0 even if the requests tab counts 3.
    /// </summary>
    private bool SeesRequests => !_clans.IsInClan() || MayAccept;

    public override void Initialize()
    {
        base.Initialize();
        // Must come before ListenToMembers, which subscribes to the events of this service.
        _clans = ZenkClanService.Instance!;
        _clanTabBar.Add(_clanTabBar.NoneClanButton, _noneClanTabController);
        _clanTabBar.Add(_clanTabBar.ClanButton, _clanTabController);
        _clanTabBar.Add(_clanTabBar.InformationButton, _clanInformationTabController);
        _clanTabBar.Add(_clanTabBar.FindClanButton, _findClanTabController);
        _clanTabBar.Add(_clanTabBar.RequestsButton, _clanRequestsTabController);
        _clanRequestsTabController.NotificationCountChanged += RaiseNotificationCountChanged;
        ListenToMembers(true);
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        ListenToMembers(false);
    }

    /// <summary>
    /// One list serves both directions, so an event added here is also released in Deinitialize.
    /// </summary>
    private void ListenToMembers(bool isListening)
    {
        _clans.OnClanMemberJoinedEvent.Listen(OnMemberJoined, isListening);
        _clans.OnClanMemberKickedEvent.Listen(OnMemberKicked, isListening);
        _clans.OnClanMemberLeftEvent.Listen(OnMemberLeft, isListening);
        _clans.OnJoinRequestTakenEvent.Listen(OnJoinRequestTaken, isListening);
        _clans.OnRoleAssignedEvent.Listen(OnRoleAssigned, isListening);
        _clans.OnAssignedLeaderRoleEvent.Listen(OnLeaderAssigned, isListening);
    }

    /// <summary>
    /// Changes that happen while the page is closed need no handler, because OnOpen reads the
    /// membership again.
    /// </summary>
    private void ListenToOwnMembership(bool isListening)
    {
        _clans.OnJoinedToClanEvent.Listen(OnJoined, isListening);
        _clans.OnKickedFromClanEvent.Listen(OnKicked, isListening);
        _clans.OnLeftFromClanEvent.Listen(OnLeft, isListening);
    }

    protected override void OnOpen()
    {
        UpdateTabButtons();
        SelectStartTab();
        ListenToOwnMembership(true);
    }

    protected override void OnClose()
    {
        _clanTabBar.Deselect();
        ListenToOwnMembership(false);
    }

    public void OnReselected() => SelectStartTab();

    public void SelectStartTab() => _clanTabBar.Select(_clans.IsInClan() ? _clanTabController : _noneClanTabController);

    public void SelectInformationTab() => _clanTabBar.Select(_clanInformationTabController);

    public void SelectRequestsTab() => _clanTabBar.Select(_clanRequestsTabController);

    public void SelectFindClanTab() => _clanTabBar.Select(_findClanTabController);

    /// <summary>
    /// Deselects first, so the tab of the former clan is closed before the start tab is chosen from
    /// the new membership.
    /// </summary>
    private void ResetTabs()
    {
        _clanTabBar.Deselect();
        SelectStartTab();
    }

    /// <summary>
    /// Call this after each change of membership or role. The count is raised here too, because a
    /// lost permission can turn it from 3 to 0 without any change in the requests tab itself.
    /// </summary>
    private void UpdateTabButtons()
    {
        _clanTabBar.SetInClan(_clans.IsInClan());
        _clanTabBar.RequestsButton.SetAvailable(SeesRequests);
        RaiseNotificationCountChanged();
    }

    private void OnJoined(JoinedToClanEventArgs _)
    {
        UpdateTabButtons();
        SelectStartTab();
    }

    private void OnLeft(LeftFromClanEventArgs _)
    {
        UpdateTabButtons();
        ResetTabs();
    }

    private void OnKicked(KickedFromClanEventArgs _)
    {
        UpdateTabButtons();
        ResetTabs();
        Dialogs.Message(Texts.Get("Common/Oops"), Texts.Get("Clan/YouHaveBeenKicked"));
    }

    /// <summary>
    /// The player stays on the current tab, unless it is the requests tab and the new role no
    /// longer gives access to it.
    /// </summary>
    private void OnRoleAssigned(RoleAssignedEventArgs _)
    {
        UpdateTabButtons();
        if (!SeesRequests && _clanTabBar.CurrentTab == (ITabController)_clanRequestsTabController)
            SelectStartTab();
    }

    private void OnLeaderAssigned(AssignedLeaderRoleEventArgs _) => UpdateTabButtons();

    private void OnMemberJoined(ClanMemberJoinedEventArgs e) =>
        Notify(e.ClanMember.Friend, "Clan/JoinedToClan", RequestToOpen(SelectInformationTab));

    private void OnMemberKicked(ClanMemberKickedEventArgs e) => Notify(e.KickedMember.Friend, "Clan/KickedFromClan", null);

    private void OnMemberLeft(ClanMemberLeftEventArgs e) => Notify(e.ClanMember.Friend, "Clan/LeftFromClan", null);

    /// <summary>
    /// Checks MayAccept instead of SeesRequests, which is also true for a player without a clan.
    /// Members who can't answer the request are not notified.
    /// </summary>
    private void OnJoinRequestTaken(JoinRequestTakenEventArgs e)
    {
        if (MayAccept)
            Notify(e.Player, "Clan/AsksToJoin", RequestToOpen(SelectRequestsTab));
    }

    /// <summary>
    /// The term is a text key, not the text itself. A null action is passed for members who left or
    /// were kicked, as there is no tab to open for them.
    /// </summary>
    private static void Notify(ZenkPlayer player, string term, Action? action) =>
        NotificationController.Notify(player, Texts.Get(term), action);
}

public sealed class ClanTabBar : TabBar
{
    [Field]
    private TabButton _noneClanButton = null!;

    [Field]
    private TabButton _clanButton = null!;

    [Field]
    private TabButton _informationButton = null!;

    [Field]
    private TabButton _findClanButton = null!;

    [Field]
    private TabButton _requestsButton = null!;

    public TabButton NoneClanButton => _noneClanButton;
    public TabButton ClanButton => _clanButton;
    public TabButton InformationButton => _informationButton;
    public TabButton FindClanButton => _findClanButton;
    public TabButton RequestsButton => _requestsButton;

    /// <summary>
    /// Leaves the other two buttons alone: finding a clan does not depend on membership here, and
    /// UpdateTabButtons sets the requests button from SeesRequests.
    /// </summary>
    public void SetInClan(bool isInClan)
    {
        _noneClanButton.SetVisible(!isInClan);
        _clanButton.SetVisible(isInClan);
        _informationButton.SetVisible(isInClan);
    }
}
