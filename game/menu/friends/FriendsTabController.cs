/*
 * Lists the player's friends with a search and an online counter, and opens and closes the party
 * panel along with itself. GetFriends filters and sorts what the friends service holds. A changed
 * search goes through Reload to SetItems, while friend events go through OnFriendsChanged to
 * UpdateItems and also renew the counter. Those events are heard only between OnOpen and OnClose.
 */
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>The player's friends, who is online, and the party that they play in.</summary>
public sealed class FriendsTabController : TabController<FriendsTabController>
{
    /// <summary>Its text in the content is the form: {0} online, {1} all, {2} the word "online".</summary>
    [Field]
    private Label _inGameText = null!;

    [Field]
    private FriendsScrollView _friendsScrollView = null!;

    [Field]
    private SearchField _searchField = null!;

    [Field]
    private FriendsLobbyController _lobbyController = null!;

    private string _counterFormat = "";
    private ZenkFriendsService _service = null!;

    public FriendsLobbyController LobbyController => _lobbyController;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _lobbyController.Initialize();
        _service = ZenkFriendsService.Instance!;
        // Must be kept before UpdateCounter first writes to the label, as the placeholders are
        // gone from it afterwards.
        _counterFormat = _inGameText.Text;
        _searchField.ChangedHandler = Reload;
    }

    protected override void OnOpen()
    {
        _lobbyController.Open();
        _searchField.SetText("");
        // Catches up with changes that came while the tab was closed and nothing was listening.
        UpdateCounter();
        _service.FriendAddedEvent.AddListener(OnFriendsChanged);
        _service.FriendRemovedEvent.AddListener(OnFriendsChanged);
        _service.FriendUpdatedEvent.AddListener(OnFriendsChanged);
    }

    protected override void OnClose()
    {
        _lobbyController.Close();
        _service.FriendAddedEvent.RemoveListener(OnFriendsChanged);
        _service.FriendRemovedEvent.RemoveListener(OnFriendsChanged);
        _service.FriendUpdatedEvent.RemoveListener(OnFriendsChanged);
    }

    /// <summary>Those who are online first, then those who are away; only those who are searched for.</summary>
    public ZenkFriend[] GetFriends()
    {
        var words = _searchField.Text;
        // An id must match in full, a name in any part and any case: "ann" finds "Joanna". Friends
        // whom the comparer ranks equal keep the order of the service.
        return
        [
            .. _service
                .GetFriends()
                .Where(friend =>
                    words == "" || friend.Uid == words || friend.Name.ToLower().Contains(words.ToLower(), StringComparison.Ordinal)
                )
                .OrderDescending(new FriendStatusComparer()),
        ];
    }

    private void Reload() => _friendsScrollView.SetItems(GetFriends());

    private void OnFriendsChanged(ZenkFriend _)
    {
        UpdateCounter();
        _friendsScrollView.UpdateItems(GetFriends());
    }

    private void UpdateCounter()
    {
        // Counts all friends, not just those found by the search.
        var friends = _service.GetFriends();
        var online = friends.Count(friend => friend.OnlineStatus == OnlineStatus.StateOnline);
        _inGameText.Text = TextUtils.Format(_counterFormat, online, friends.Length, Texts.Get("PlayerStatus/Online"));
    }
}
