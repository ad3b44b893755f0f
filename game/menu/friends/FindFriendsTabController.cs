using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Finds any player by their number or a part of their name.</summary>
public sealed class FindFriendsTabController : PlayersTabController<FindFriendsTabController>
{
    [Field]
    private SearchField _searchField = null!;

    protected override int PageSize => 10;

    protected override void OnInitialize()
    {
        _searchField.ChangedHandler = Reload;
        base.OnInitialize();
    }

    protected override void OnOpen() => _searchField.SetText("");

    /// <summary>Without words there is nothing to look for.</summary>
    private void Reload()
    {
        ScrollView.CanLoad = _searchField.Text != "";
        ScrollView.Reload();
    }

    protected override Task<ZenkFriend[]> GetPlayers(int page, int size) =>
        ZenkFriendsService.Instance!.SearchFriends(_searchField.Text, page, size);
}
