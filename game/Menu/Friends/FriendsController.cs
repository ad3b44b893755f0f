/*
 * Hosts four tabs under one tab bar, and turns friend and lobby events into notifications, a badge
 * count and the text of the first tab button. Initialize fills the bar and subscribes to the
 * services, and Deinitialize removes the same listeners, so the two lists must stay in step.
 * Opening the page selects the friends tab, and closing it deselects the current one. The state of
 * the party is not stored here: it is read from the lobby controller inside the friends tab.
 */
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Events;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>
/// The page with the player's party, friends and friend requests. It also shows notifications about new requests and invitations.
/// </summary>
public sealed class FriendsController : TabController<FriendsController>, IReselectableTab, IPlayTab
{
    [Field]
    private FriendsTabBar _tabBar = null!;

    [Field]
    private FriendsTabController _friendsController = null!;

    [Field]
    private FindFriendsTabController _findFriendsTabController = null!;

    [Field]
    private RequestsTabController _requestsTabController = null!;

    [Field]
    private BlockedTabController _blockedController = null!;

    /// <summary>The colour of notifications about requests and invitations.</summary>
    [Field]
    private Color _lobbyAndFriendShipRequest;

    /// <summary>
    /// Both services are kept from Initialize on, so that Deinitialize removes the listeners from
    /// the same objects.
    /// </summary>
    private ZenkFriendsService _friends = null!;
    private ZenkLobbyService _lobbies = null!;

    public PlayButton PlayButton => _friendsController.LobbyController.StartButton;

    public ZenkLobby? Lobby => _friendsController.LobbyController.ActiveLobby;

    public bool ShowsTerrace => _tabBar.CurrentTab == (ITabController)_friendsController;

    /// <summary>
    /// Asks the static instance rather than the field, so it gives 0 instead of failing before
    /// Initialize has run or while there is no service.
    /// </summary>
    public override int NotificationCount => ZenkFriendsService.Instance?.GetFriendshipRequestCount() ?? 0;

    public override void Initialize()
    {
        base.Initialize();
        (_friends, _lobbies) = (ZenkFriendsService.Instance!, ZenkLobbyService.Instance!);
        _tabBar.Add(_tabBar.FriendsButton, _friendsController);
        _tabBar.Add(_tabBar.FindFriendButton, _findFriendsTabController);
        _tabBar.Add(_tabBar.RequestsButton, _requestsTabController);
        _tabBar.Add(_tabBar.BlockedButton, _blockedController);
        _friends.NewFriendshipRequestEvent.AddListener(OnNewFriendshipRequest);
        _friends.FriendshipRequestCountChangedEvent.AddListener(OnRequestCountChanged);
        _lobbies.LobbyJoinedEvent.AddListener(OnLobbyJoined);
        _lobbies.LobbyLeftEvent.AddListener(OnLobbyLeft);
        _lobbies.ReceivedInviteEvent.AddListener(OnReceivedInviteEvent);
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        _friends.NewFriendshipRequestEvent.RemoveListener(OnNewFriendshipRequest);
        _friends.FriendshipRequestCountChangedEvent.RemoveListener(OnRequestCountChanged);
        _lobbies.LobbyJoinedEvent.RemoveListener(OnLobbyJoined);
        _lobbies.LobbyLeftEvent.RemoveListener(OnLobbyLeft);
        _lobbies.ReceivedInviteEvent.RemoveListener(OnReceivedInviteEvent);
    }

    protected override void OnOpen()
    {
        // The lobby events report changes alone. A lobby that was joined before the listeners were
        // added is picked up here.
        ShowLobbyState();
        OpenFriendsTab();
    }

    protected override void OnClose() => _tabBar.Deselect();

    /// <summary>
    /// The selected tab decides whether the page may close. Without one, nobody else would answer
    /// the callback, so the answer is given here.
    /// </summary>
    public override void CanClose(Action<bool> canClose)
    {
        if (_tabBar.CurrentTab is { } tab)
            tab.CanClose(canClose);
        else
            canClose(true);
    }

    public void OnReselected() => OpenFriendsTab();

    public void OpenFriendsTab() => _tabBar.Select(_friendsController);

    public void OpenRequestsTab() => _tabBar.Select(_requestsTabController);

    private void OnNewFriendshipRequest(ZenkFriend friend) =>
        NotificationController.Notify(
            friend,
            Texts.Get("Notifications/FriendshipRequest"),
            RequestToOpen(OpenRequestsTab),
            _lobbyAndFriendShipRequest
        );

    private void OnReceivedInviteEvent(ReceivedInviteEventArgs e)
    {
        var invite = e.LobbyInvite;
        // If the chat with this friend is open, it already shows the invitation.
        if (FriendChatTabController.Instance is { IsOpened: true } chat && chat.IsFriendChatSelected(invite.Friend.Id))
            return;
        // The click handler discards the task of the join, so nothing here waits for its result.
        NotificationController.Notify(
            invite.Friend,
            Texts.Get("Notifications/LobbyInvite"),
            () => _ = LobbyActions.JoinLobby(invite.LobbyId),
            _lobbyAndFriendShipRequest
        );
    }

    /// <summary>
    /// The new count in the event is not used, because NotificationCount asks the service again
    /// whenever it is read.
    /// </summary>
    private void OnRequestCountChanged(FriendshipRequestCountChangedArgs _) => RaiseNotificationCountChanged();

    private void OnLobbyJoined(LobbyJoinedEventArgs _) => ShowLobbyState();

    private void OnLobbyLeft(LobbyLeftEventArgs _) => ShowLobbyState();

    private void ShowLobbyState() => _tabBar.SetInLobby(_friendsController.LobbyController.IsActiveLobby);
}

/// <summary>
/// Exposes its buttons so that the controller can pair each one with a tab. The first button also
/// tells whether the player is in a lobby.
/// </summary>
public sealed class FriendsTabBar : TabBar
{
    [Field]
    private SimpleTabButton _friendsButton = null!;

    [Field]
    private TabButton _findFriendButton = null!;

    [Field]
    private TabButton _requestsButton = null!;

    [Field]
    private TabButton _blockedButton = null!;

    public TabButton FriendsButton => _friendsButton;
    public TabButton FindFriendButton => _findFriendButton;
    public TabButton RequestsButton => _requestsButton;
    public TabButton BlockedButton => _blockedButton;

    /// <summary>
    /// Inactive children are searched too, so the text can change while the label is hidden. The
    /// button must have a label somewhere below it, or this call fails.
    /// </summary>
    public void SetInLobby(bool inLobby) =>
        _friendsButton.GetComponentInChildren<Label>(inactive: true)!.Text = Texts.Get(
            inLobby ? "Friends/InLobbyStatus" : "Friends/FriendsTab"
        );
}
