using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Chat;

/// <summary>A private conversation with its latest message.</summary>
public sealed class ZenkChat
{
    public ZenkFriend Friend { get; }
    public ZenkGroup? Group { get; }
    public bool IsGroup => Group != null;
    public string Message { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long Timestamp { get; set; }
    public int UnreadMsgsCount { get; set; }

    public ZenkChat(ZenkFriend friend, string message, long timestamp, int unreadMsgsCount, ZenkGroup? group = null)
    {
        ArgumentNullException.ThrowIfNull(friend);
        (Friend, Message, Timestamp, UnreadMsgsCount, Group) = (friend, message, timestamp, unreadMsgsCount, group);
    }
}

public sealed class ZenkGroup
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string AvatarId { get; set; } = "";
    public List<ZenkPlayer> Players { get; set; } = [];
}

/// <summary>One message in a private, public or clan chat.</summary>
public class ZenkChatMessage
{
    /// <summary>Null for messages of the local player.</summary>
    public ZenkFriend? Sender { get; set; }
    public string Message { get; set; } = "";
    public long Timestamp { get; set; }
    public bool IsRead { get; set; }
}
