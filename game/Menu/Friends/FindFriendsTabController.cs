using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Finds players by their id or a part of their name. Until something is typed, it shows strangers who are online.</summary>
public sealed class FindFriendsTabController : PlayersTabController<FindFriendsTabController>
{
    [Field]
    private SearchField _searchField = null!;

    /// <summary>Visible while the list is empty.</summary>
    [Field]
    private Label _emptyText = null!;

    /// <summary>The heading of the strangers who are online.</summary>
    [Field]
    private Label _onlineText = null!;

    protected override int PageSize => 10;

    protected override void OnInitialize()
    {
        _searchField.ChangedHandler = Reload;
        base.OnInitialize();
    }

    protected override void OnOpen() => _searchField.SetText("");

    private void Reload()
    {
        var hasText = _searchField.Text != "";
        _onlineText.SceneObject.SetActive(!hasText);
        _emptyText.Term = hasText ? "Friends/NobodyFound" : "Friends/FindText";
        ScrollView.Reload();
    }

    protected override Task<ZenkFriend[]> GetPlayers(int page, int size) =>
        ZenkFriendsService.Instance!.SearchFriends(_searchField.Text, page, size);
}
