/*
 * Runs the life of a relationship, from request through friendship or ignoring to its end, as rows
 * in relation that each hold one player's view. The status in a row describes the other player:
 * after a request the sender's row says RequestRecipient and the receiver's says RequestInitiator.
 * None is not stored, its row is deleted. Public methods read the rows with Get, decide, and write
 * through Befriend, End or Set, which also leave the notifying to the first two. Two counters
 * outlive the rows and remember withdrawn requests.
 */
using Korvanth.Zenk.Server.Players;

namespace Korvanth.Zenk.Server.Friends;

/// <summary>Friendships, requests and blocks. Both players have a record about each other, and both change together.</summary>
internal sealed class FriendsService(Backend backend) : Service(backend), IFriendsRemoteService
{
    /// <summary>Requests that were withdrawn after the other player had ignored them.</summary>
    private readonly Pace _ignored = new(backend.World, 1, TimeSpan.FromDays(30));

    public RelationshipStatus SendFriendRequest(string friendId, CancellationToken ct)
    {
        RequireOther(friendId);
        // The first matching case wins, so the order matters: a block by the other player comes
        // before everything else, and the remembered withdrawals are only looked at when no row
        // has settled the answer.
        switch (Get(Me, friendId), Get(friendId, Me))
        {
            case (_, RelationshipStatus.Blocked):
                throw Refused.Blocked;
            case (RelationshipStatus.Friend, _):
                return RelationshipStatus.Friend;
            // The other player has already asked, so this request counts as accepting. Befriend
            // only notifies the other player, so the caller's own event is sent here.
            case (RelationshipStatus.RequestInitiator, _):
                Befriend(friendId);
                To<IFriendsRemoteEventListener>(Me).OnFriendAdded(See(Me, friendId));
                return RelationshipStatus.Friend;
            // The other player's row stays Ignored and no event is sent. The caller just sees a
            // request that is still waiting.
            case (_, RelationshipStatus.Ignored):
                return Set(Me, friendId, RelationshipStatus.RequestRecipient);
            case (RelationshipStatus.RequestRecipient, _):
                return RelationshipStatus.RequestRecipient;
            // The key names the player who withdrew first. Here the other player has recently
            // withdrawn a request to the caller, so a late answer to it must not become a new
            // request in the opposite direction.
            case var _ when Backend.EndedRequests.IsReached($"friend {friendId} {Me}"):
                throw Refused.UnknownRequest;
            case var _ when _ignored.IsReached($"{Me} {friendId}"):
                // It would otherwise come back as a new one, again and again.
                Set(friendId, Me, RelationshipStatus.Ignored);
                // Both rows are now as they were before the withdrawal, without an event for the
                // other player.
                return Set(Me, friendId, RelationshipStatus.RequestRecipient);
            default:
                // The limits come before the writes, so a request that they refuse leaves no rows
                // behind.
                Backend.PopupPace.Count($"friend {Me} {friendId}");
                CountStranger(friendId);
                Set(Me, friendId, RelationshipStatus.RequestRecipient);
                Set(friendId, Me, RelationshipStatus.RequestInitiator);
                To<IFriendsRemoteEventListener>(friendId).OnNewFriendshipRequest(See(friendId, Me));
                return RelationshipStatus.RequestRecipient;
        }
    }

    public RelationshipStatus AcceptFriendRequest(string friendId, CancellationToken ct)
    {
        switch (Get(Me, friendId))
        {
            case RelationshipStatus.Friend:
                return RelationshipStatus.Friend;
            // An ignored request can still be accepted, because ignoring keeps the rows of both
            // players.
            case RelationshipStatus.RequestInitiator or RelationshipStatus.Ignored:
                Befriend(friendId);
                return RelationshipStatus.Friend;
            default:
                throw Refused.UnknownRequest; // it has been withdrawn
        }
    }

    /// <summary>
    /// Only the caller's row changes. The sender still has RequestRecipient and is not told. In any
    /// other state nothing changes and the current status is returned.
    /// </summary>
    public RelationshipStatus IgnoreFriendRequest(string friendId, CancellationToken ct) =>
        Get(Me, friendId) == RelationshipStatus.RequestInitiator ? Set(Me, friendId, RelationshipStatus.Ignored) : Get(Me, friendId);

    public RelationshipStatus RevokeFriendRequest(string friendId, CancellationToken ct)
    {
        if (Get(Me, friendId) != RelationshipStatus.RequestRecipient)
            return Get(Me, friendId);
        // This has to be read before End deletes the other player's row. A single count lets
        // SendFriendRequest restore the ignored state later.
        if (Get(friendId, Me) == RelationshipStatus.Ignored)
            _ignored.TryCount($"{Me} {friendId}");
        End(friendId);
        // Keyed by sender, then receiver. SendFriendRequest looks it up from the receiver's side,
        // with the ids the other way round.
        Backend.EndedRequests.TryCount($"friend {Me} {friendId}");
        return RelationshipStatus.None;
    }

    public RelationshipStatus RemoveFriend(string friendId, CancellationToken ct)
    {
        if (Get(Me, friendId) != RelationshipStatus.Friend)
            return Get(Me, friendId);
        End(friendId);
        return RelationshipStatus.None;
    }

    public RelationshipStatus BlockFriend(string friendId, CancellationToken ct)
    {
        RequireOther(friendId);
        // End removes friendship or requests and sends the events for that, and only then is the
        // block written. If the other player has a block too, it stays, so both can exist at once.
        End(friendId);
        return Set(Me, friendId, RelationshipStatus.Blocked);
    }

    /// <summary>
    /// Removes only the caller's own block. A friendship from before the block does not return,
    /// since End deleted it.
    /// </summary>
    public RelationshipStatus UnblockFriend(string friendId, CancellationToken ct) =>
        Get(Me, friendId) == RelationshipStatus.Blocked ? Set(Me, friendId, RelationshipStatus.None) : Get(Me, friendId);

    /// <summary>
    /// The most recently changed relationships come first, since Set stores the time with each
    /// status. The id settles ties.
    /// </summary>
    public string[] GetPlayerFriendsIds(RelationshipStatus[] relationshipStatuses, CancellationToken ct) =>
        [
            .. Db.All(
                $"SELECT other FROM relation WHERE player = {Me} AND status IN {relationshipStatuses.Distinct().Cast<int>()} ORDER BY changed DESC, other",
                row => row.Text(0)
            ),
        ];

    /// <summary>
    /// Asking for None finds nobody, because such pairs have no row to join.
    /// </summary>
    public PlayerFriend[] GetPlayerFriends(RelationshipStatus[] relationshipStatuses, int page, int size, CancellationToken ct)
    {
        var from = PageStart(page, size, int.MaxValue); // the client asks for all friends at once, with the largest number
        return
        [
            .. Db.All(
                $"""
                SELECT {PlayerService.Columns}, r.status, r.changed FROM relation r
                JOIN player p ON p.id = r.other {PlayerService.WithClan}
                WHERE r.player = {Me} AND r.status IN {relationshipStatuses.Distinct().Cast<int>()}
                ORDER BY r.changed DESC, r.other LIMIT {size} OFFSET {from}
                """,
                Backend.Players.ReadFriend
            ),
        ];
    }

    public PlayerFriend GetPlayerFriend(string playerId, CancellationToken ct) => See(Me, playerId);

    /// <summary>Without a text, returns strangers who are online.</summary>
    public PlayerFriend[] SearchPlayers(string value, int page, int size, CancellationToken ct)
    {
        var from = PageStart(page, size);
        var wanted = Wanted(value);
        if (wanted.Length == 0)
            return FindStrangers(from, size);
        // The text must equal an id or uid, or be part of the name in folded form. The LEFT JOIN
        // keeps players without a relationship. Those who blocked the caller are missing, while
        // those whom the caller blocked are still found.
        return
        [
            .. Db.All(
                $"""
                SELECT {PlayerService.Columns}, r.status, r.changed FROM player p {PlayerService.WithClan}
                LEFT JOIN relation r ON r.player = {Me} AND r.other = p.id
                WHERE (p.id = {wanted} OR CAST(p.uid AS TEXT) = {wanted} OR instr(folded(p.name), folded({wanted})) > 0) AND p.id != {Me}
                AND NOT EXISTS (SELECT 1 FROM relation b WHERE b.player = p.id AND b.other = {Me} AND b.status = {RelationshipStatus.Blocked})
                ORDER BY p.name, p.id LIMIT {size} OFFSET {from}
                """,
                Backend.Players.ReadFriend
            ),
        ];
    }

    /// <summary>People come before bots. Those of ranked matches are left out, because they answer no requests.</summary>
    private PlayerFriend[] FindStrangers(long from, int size)
    {
        // Friends and blocks in either direction are excluded. Players with an open request stay
        // in the list.
        var known = Db.All(
            $"""
            SELECT other FROM relation WHERE player = {Me} AND status IN {(int[])
                [(int)RelationshipStatus.Friend, (int)RelationshipStatus.Blocked]}
            UNION SELECT player FROM relation WHERE other = {Me} AND status = {RelationshipStatus.Blocked}
            """,
            row => row.Text(0)
        );
        // Exclusion comes before Skip and Take, otherwise pages would have gaps. Except also
        // removes duplicates, so a player who appears twice is listed once. Without
        // PracticePlayers the comparison with true lets every session through.
        string[] strangers =
        [
            .. Backend
                .Sessions.All.Select(session => session.PlayerId)
                .Where(id => Backend.Options.PracticePlayers?.IsPractice(id) != true)
                .Concat(Backend.People.Online)
                .Except([Me, .. known])
                .Skip((int)Math.Min(from, int.MaxValue))
                .Take(size),
        ];
        // Restores the order of the ids, on which the paging is based.
        return [.. Backend.Players.GetAsSeenBy(Me, strangers).OrderBy(friend => Array.IndexOf(strangers, friend.Player.Id))];
    }

    /// <summary>The relationship from the first player's point of view.</summary>
    public RelationshipStatus Get(string playerId, string other) =>
        (RelationshipStatus)Db.Long($"SELECT status FROM relation WHERE player = {playerId} AND other = {other}");

    public bool AreFriends(string playerId, string other) => Get(playerId, other) == RelationshipStatus.Friend;

    /// <summary>One of the players has blocked the other.</summary>
    public bool IsBlocked(string playerId, string other) =>
        Get(playerId, other) == RelationshipStatus.Blocked || Get(other, playerId) == RelationshipStatus.Blocked;

    /// <summary>All strangers together have one limit for each player whom they address.</summary>
    public void CountStranger(string receiver)
    {
        // ChatService calls this too, so requests and chat lines from strangers share the limit.
        // The prefix separates the key from the bare ids under which senders are counted.
        if (!AreFriends(Me, receiver))
            Backend.ChatPace.Count("to " + receiver);
    }

    public PlayerFriend See(string viewer, string playerId) =>
        Backend.Players.GetAsSeenBy(viewer, playerId).FirstOrDefault() ?? throw Refused.UnknownPlayer;

    /// <summary>
    /// Only the other player gets an event, as the caller learns the result from the return value.
    /// Remembered withdrawals are forgotten in both directions, so that a request after a later
    /// break-up is not silently ignored.
    /// </summary>
    private void Befriend(string friendId)
    {
        Set(Me, friendId, RelationshipStatus.Friend);
        Set(friendId, Me, RelationshipStatus.Friend);
        _ignored.Forget($"{friendId} {Me}");
        _ignored.Forget($"{Me} {friendId}");
        To<IFriendsRemoteEventListener>(friendId).OnFriendAdded(See(friendId, Me));
    }

    // Ends the relationship, but not a block by the other player.
    private void End(string friendId)
    {
        Set(Me, friendId, RelationshipStatus.None);
        // Read before the row is deleted, because it decides which event the other player gets.
        var his = Get(friendId, Me);
        if (his == RelationshipStatus.Blocked)
            return;
        Set(friendId, Me, RelationshipStatus.None);
        if (his == RelationshipStatus.Friend)
            To<IFriendsRemoteEventListener>(friendId).OnFriendRemoved(Me);
        // The other player had received a request from the caller, so it has to disappear there.
        // If he had sent one himself, he is not told that it is gone.
        if (his is RelationshipStatus.RequestInitiator or RelationshipStatus.Ignored)
            To<IFriendsRemoteEventListener>(friendId).OnRevokeFriendshipRequest(Me);
    }

    /// <summary>
    /// Writes one side only; callers keep the two rows consistent. Returning the status lets them
    /// pass it straight on as their answer. Replacing a row also renews its time, which moves it up
    /// in the lists.
    /// </summary>
    private RelationshipStatus Set(string playerId, string other, RelationshipStatus status)
    {
        if (status == RelationshipStatus.None)
            Db.Execute($"DELETE FROM relation WHERE player = {playerId} AND other = {other}");
        else
            Db.Execute($"INSERT OR REPLACE INTO relation VALUES ({playerId}, {other}, {status}, {Now})");
        return status;
    }

    /// <summary>
    /// Needed where a row may be created for a pair that had none. The other methods only act on an
    /// existing status.
    /// </summary>
    private void RequireOther(string playerId)
    {
        if (playerId == Me)
            throw Refused.OutOfRange;
        if (!Db.Any($"SELECT 1 FROM player WHERE id = {playerId}"))
            throw Refused.UnknownPlayer;
    }
}
