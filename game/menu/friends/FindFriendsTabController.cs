using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Finds players by their id or a part of their name.</summary>
public sealed class FindFriendsTabController : PlayersTabController<FindFriendsTabController>
{
    [Field]
    private SearchField _searchField = null!;

    /// <summary>Visible while the list is empty.</summary>
    [Field]
    private Label _emptyText = null!;

    protected override int PageSize => 10;

    protected override void OnInitialize()
    {
        _searchField.ChangedHandler = Reload;
        base.OnInitialize();
    }

    protected override void OnOpen() => _searchField.SetText("");

    /// <summary>Starts the search. Without a search text the list stays empty.</summary>
    private void Reload()
    {
        ScrollView.CanLoad = _searchField.Text != "";
        _emptyText.Term = ScrollView.CanLoad ? "Friends/NobodyFound" : "Friends/FindText";
        ScrollView.Reload();
    }

    protected override Task<ZenkFriend[]> GetPlayers(int page, int size) =>
        ZenkFriendsService.Instance!.SearchFriends(_searchField.Text, page, size);
}
