using Korvanth.Base;

namespace Korvanth.Zenk;

/// <summary>
/// The notification with which the player has started the game: a chat message, a friend request or an invitation to a party.
/// </summary>
public sealed class ZenkNotification
{
    public const int EventFriendshipRequest = 1;
    public const int EventLobbyInvite = 3;
    public const int EventFriendMessage = 5;
    public const int EventGroupMessage = 6;

    [Field]
    private int zenkType;

    [Field]
    private string zenkFriendId = "";

    [Field]
    private string zenkLobbyId = "";

    [Field]
    private string zenkMessage = "";

    public string FriendId => zenkFriendId;
    public string LobbyId => zenkLobbyId;
    public string ZenkMessage => zenkMessage;

    public bool IsFriendshipRequest => zenkType == EventFriendshipRequest;
    public bool IsLobbyInvite => zenkType == EventLobbyInvite;
    public bool IsFriendMessage => zenkType == EventFriendMessage;
}
