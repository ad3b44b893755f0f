/*
 * Supplies the blocked players to the list of the base class in pages of 20, and reloads that list
 * whenever the tab opens.
 */
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends;

/// <summary>Lists the players that the local player has blocked.</summary>
public sealed class BlockedTabController : PlayersTabController<BlockedTabController>
{
    protected override int PageSize => 20;

    protected override void OnOpen() => ScrollView.Reload();

    protected override Task<ZenkFriend[]> GetPlayers(int page, int size) =>
        ZenkFriendsService.Instance!.GetFriendsByStatus([RelationshipStatus.Blocked], page, size, default);
}
