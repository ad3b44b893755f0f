/*
 * Shows a searchable list of friends, a counter of those online and the controls of the party.
 * Friends are fetched from the service again for each refresh, so the tab holds no copy that could
 * grow stale. It listens to friend events between OnOpen and OnClose, and opening brings the list
 * and the counter up to date after a time without events.
 */
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Lists the player's friends, and shows their party.</summary>
public sealed class FriendsTabController : TabController<FriendsTabController>
{
    /// <summary>Its text in the content is the format for <see cref="PlayerTexts.FormatOnlineCount"/>.</summary>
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
        // Must be read before UpdateCounter first runs, because that replaces the format in the
        // label with the finished text.
        _counterFormat = _inGameText.Text;
        _searchField.ChangedHandler = Reload;
    }

    protected override void OnOpen()
    {
        _lobbyController.Open();
        // This also fills the list: the search field's change handler is Reload, and nothing else
        // in this method loads the friends.
        _searchField.SetText("");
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

    /// <summary>Returns the friends that match the search text. Friends who are online come first.</summary>
    public ZenkFriend[] GetFriends()
    {
        // Empty text matches everyone. Otherwise a part of the name is enough in any case, so
        // "ann" finds "Joanna", but a Uid must be typed in full.
        var words = _searchField.Text;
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
        // The search text still applies, because GetFriends reads it again.
        _friendsScrollView.UpdateItems(GetFriends());
    }

    /// <summary>
    /// Counts over all friends, not just those that match the search.
    /// </summary>
    private void UpdateCounter() => _inGameText.Text = PlayerTexts.FormatOnlineCount(_counterFormat, _service.GetFriends());
}
