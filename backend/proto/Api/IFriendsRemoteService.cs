/*
 * Declares the calls that change, list and search relationships between players. Each change takes
 * the other player's id and returns the resulting status, so a caller can update its view without
 * loading the list again. Changes made by the other side arrive through
 * IFriendsRemoteEventListener.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Friendships, requests, blocks, and the search for players. Changes return the new relationship.</summary>
[RpcService("FriendsRemoteService")]
public interface IFriendsRemoteService
{
    [Rpc("sendFriendRequest")]
    RelationshipStatus SendFriendRequest(string friendId, CancellationToken ct);

    [Rpc("acceptFriendRequest")]
    RelationshipStatus AcceptFriendRequest(string friendId, CancellationToken ct);

    /// <summary>
    /// Leaves a received request aside, whereas revokeFriendRequest withdraws one that the player
    /// has sent.
    /// </summary>
    [Rpc("ignoreFriendRequest")]
    RelationshipStatus IgnoreFriendRequest(string friendId, CancellationToken ct);

    [Rpc("revokeFriendRequest")]
    RelationshipStatus RevokeFriendRequest(string friendId, CancellationToken ct);

    [Rpc("removeFriend")]
    RelationshipStatus RemoveFriend(string friendId, CancellationToken ct);

    [Rpc("blockFriend")]
    RelationshipStatus BlockFriend(string friendId, CancellationToken ct);

    [Rpc("unblockFriend")]
    RelationshipStatus UnblockFriend(string friendId, CancellationToken ct);

    /// <summary>
    /// The statuses select which relationships are listed, so one call serves friends, open
    /// requests and blocked players.
    /// </summary>
    [Rpc("getPlayerFriends")]
    PlayerFriend[] GetPlayerFriends(RelationshipStatus[] relationshipStatuses, int page, int size, CancellationToken ct);

    /// <summary>
    /// Takes the same filter but no page, and returns bare ids instead of whole entries.
    /// </summary>
    [Rpc("getPlayerFriendsIds")]
    string[] GetPlayerFriendsIds(RelationshipStatus[] relationshipStatuses, CancellationToken ct);

    /// <summary>
    /// The wire name ends in ById; the C# name omits it.
    /// </summary>
    [Rpc("getPlayerFriendById")]
    PlayerFriend GetPlayerFriend(string playerId, CancellationToken ct);

    /// <summary>
    /// Searches by text and returns PlayerFriend entries, so results have the same type as the
    /// friend list.
    /// </summary>
    [Rpc("searchPlayers")]
    PlayerFriend[] SearchPlayers(string value, int page, int size, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getPlayerFriendsCount")]
    long GetPlayerFriendsCount(RelationshipStatus[] relationshipStatuses, CancellationToken ct) => throw new NotImplementedException();

    /// <summary>
    /// Takes the same kind of text as searchPlayers, but would return only a number.
    /// </summary>
    [Rpc("getPlayersCount")]
    long GetPlayersCount(string value, CancellationToken ct) => throw new NotImplementedException();

    /// <summary>
    /// Returns a plain Player, unlike getPlayerFriendById, whose result is a PlayerFriend.
    /// </summary>
    [Rpc("getPlayerById")]
    Player GetPlayer(string playerId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getOnlineStatus")]
    OnlineStatus GetOnlineStatus(string playerId, CancellationToken ct) => throw new NotImplementedException();
}
