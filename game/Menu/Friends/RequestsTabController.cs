/*
 * Shows one of three lists of requests, chosen with filter buttons of which one is selected at a
 * time. Each filter goes through Show, which repaints the buttons, stores the status and reloads
 * the list; the base class then calls GetPlayers, which reads the stored status. While the list of
 * new requests is open, an arriving request is inserted directly.
 */
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Events;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Lists friend requests: new ones, ignored ones and those that the player has sent.</summary>
public sealed class RequestsTabController : PlayersTabController<RequestsTabController>
{
    // In the content, the first filter has the colours of a selected one, and the second those of an unselected one.
    [Field]
    private Button _newRequestsFilter = null!;

    [Field]
    private Label _newRequestsText = null!;

    [Field]
    private Button _ignoredRequestsFilter = null!;

    [Field]
    private Label _ignoredRequestsText = null!;

    [Field]
    private Button _outgoingRequestsFilter = null!;

    [Field]
    private Label _outgoingRequestsText = null!;

    /// <summary>
    /// The four colours are taken from the content in OnInitialize, before SelectFilter first
    /// repaints the filters. Later the buttons would show the current selection instead.
    /// </summary>
    private Color _selectedColor;
    private Color _unselectedColor;
    private Color _selectedTextColor;
    private Color _unselectedTextColor;
    /// <summary>
    /// The status describes the other player: RequestInitiator is someone who asked this player,
    /// and RequestRecipient is someone whom this player asked.
    /// </summary>
    private RelationshipStatus _status = RelationshipStatus.RequestInitiator;

    public override int NotificationCount => ZenkFriendsService.Instance?.GetFriendshipRequestCount() ?? 0;

    protected override int PageSize => 20;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        ZenkFriendsService.Instance!.FriendshipRequestCountChangedEvent.AddListener(OnCountChanged);
        ZenkFriendsService.Instance.NewFriendshipRequestEvent.AddListener(OnNewRequest);
        _newRequestsFilter.Clicked += ShowNewRequests;
        _ignoredRequestsFilter.Clicked += ShowIgnoredRequests;
        _outgoingRequestsFilter.Clicked += ShowOutgoingRequests;
        (_selectedColor, _unselectedColor) = (GroundOf(_newRequestsFilter).Color, GroundOf(_ignoredRequestsFilter).Color);
        (_selectedTextColor, _unselectedTextColor) = (_newRequestsText.Color, _ignoredRequestsText.Color);
    }

    public override void Deinitialize()
    {
        ZenkFriendsService.Instance?.FriendshipRequestCountChangedEvent.RemoveListener(OnCountChanged);
        ZenkFriendsService.Instance?.NewFriendshipRequestEvent.RemoveListener(OnNewRequest);
        base.Deinitialize();
    }

    /// <summary>
    /// Starts with the new requests even if another filter was selected last time, and this is what
    /// loads the list on opening.
    /// </summary>
    protected override void OnOpen() => ShowNewRequests();

    public void ShowNewRequests() => Show(RelationshipStatus.RequestInitiator, _newRequestsFilter, _newRequestsText);

    public void ShowIgnoredRequests() => Show(RelationshipStatus.Ignored, _ignoredRequestsFilter, _ignoredRequestsText);

    public void ShowOutgoingRequests() => Show(RelationshipStatus.RequestRecipient, _outgoingRequestsFilter, _outgoingRequestsText);

    protected override Task<ZenkFriend[]> GetPlayers(int page, int size) =>
        ZenkFriendsService.Instance!.GetFriendsByStatus([_status], page, size, default);

    private void Show(RelationshipStatus status, Button filter, Label text)
    {
        SelectFilter(filter, text);
        // Must be set before the reload, because GetPlayers reads it to build the query.
        _status = status;
        ScrollView.Reload();
    }

    private void SelectFilter(Button filter, Label text)
    {
        // Repaints all three filters, so the previous selection need not be remembered.
        foreach (var other in (Button[])[_newRequestsFilter, _ignoredRequestsFilter, _outgoingRequestsFilter])
            GroundOf(other).Color = other == filter ? _selectedColor : _unselectedColor;
        foreach (var other in (Label[])[_newRequestsText, _ignoredRequestsText, _outgoingRequestsText])
            other.Color = other == text ? _selectedTextColor : _unselectedTextColor;
    }

    private static Graphic GroundOf(Button filter) => filter.GetRequireComponent<Graphic>();

    private void OnNewRequest(ZenkFriend asking)
    {
        // A closed tab, or one with another filter, loads the request when the new ones are shown
        // next. The last check avoids a duplicate if a loaded page already contains the player.
        if (IsOpened && _status == RelationshipStatus.RequestInitiator && !ScrollView.Items.Contains(asking))
            ScrollView.InsertItem(asking, 0);
    }

    private void OnCountChanged(FriendshipRequestCountChangedArgs _) => RaiseNotificationCountChanged();
}
