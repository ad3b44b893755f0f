/*
 * Keeps up to 100 players by id for the public chat, each with the time of the latest message
 * looked up. Get answers from this store or asks the backend, and relationship events update the
 * stored players in place. One lock guards the dictionary.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Events;
using Korvanth.Zenk.Friends.Mappers;

namespace Korvanth.Zenk.Chat;

/// <summary>
/// Remembers the senders of messages, so that the backend is asked only once for each. Those who have been silent longest are removed
/// first.
/// </summary>
internal sealed class ChatPlayers
{
    public const int MaxCount = 100;

    private readonly FriendsRemoteService _friends;
    private readonly Lock _lock = new();
    private readonly Dictionary<string, PlayerActivity> _players = [];

    public ChatPlayers(FriendsRemoteService friends)
    {
        _friends = friends;
        // The friends service must exist before this object is created.
        ZenkFriendsService.Instance!.RelationshipChangedEvent.AddListener(OnRelationshipChanged);
    }

    private void OnRelationshipChanged(RelationshipChangedArgs e)
    {
        lock (_lock)
            if (_players.TryGetValue(e.PlayerId, out var known))
                known.Player.Relationship = e.Relationship;
    }

    /// <summary>Blocks while the backend is asked about an unknown player.</summary>
    public ZenkFriend Get(string playerId, long timestamp)
    {
        lock (_lock)
            if (_players.TryGetValue(playerId, out var known))
            {
                known.LastMessageTimestamp = timestamp;
                return known.Player;
            }
        // Called outside the lock, so a slow answer doesn't hold up relationship events or Clear.
        var player = FriendMapper.Instance.ToOriginal(_friends.GetPlayerFriend(playerId, default));
        lock (_lock)
        {
            // Makes room before adding. With 100 players stored, the one with the smallest
            // timestamp goes and the count returns to 100.
            if (_players.Count >= MaxCount)
                _players.Remove(_players.MinBy(entry => entry.Value.LastMessageTimestamp).Key);
            _players[playerId] = new PlayerActivity(player) { LastMessageTimestamp = timestamp };
        }
        return player;
    }

    public void Clear()
    {
        lock (_lock)
            _players.Clear();
    }

    private sealed class PlayerActivity(ZenkFriend player)
    {
        public ZenkFriend Player { get; } = player;
        public long LastMessageTimestamp { get; set; }
    }
}
