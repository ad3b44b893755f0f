using Korvanth.Zenk.Friends;

namespace Korvanth.Zenk.Lobby;

/// <summary>An invitation to a party, received or sent.</summary>
/// <param name="friend">The sender or the receiver of the invitation.</param>
/// <param name="timestamp">Milliseconds since 1970.</param>
public sealed class ZenkLobbyInvite(string lobbyId, string lobbyName, ZenkFriend friend, LobbyPlayerType playerType, long timestamp)
{
    public string LobbyId { get; set; } = lobbyId ?? throw new ArgumentNullException(nameof(lobbyId));
    public string LobbyName { get; set; } = lobbyName;
    public ZenkFriend Friend { get; set; } = friend ?? throw new ArgumentNullException(nameof(friend));
    public LobbyPlayerType PlayerType { get; set; } = playerType;
    public long Timestamp { get; set; } = timestamp;
}

/// <param name="date">In the time of <see cref="ZenkPlayerApi.GetTimeInMilliseconds"/>.</param>
public sealed class ZenkLobbyMessage(string senderId, string message, long date)
{
    public string SenderId { get; set; } = senderId;
    public string Message { get; set; } = message;
    public long Date { get; set; } = date;
}
