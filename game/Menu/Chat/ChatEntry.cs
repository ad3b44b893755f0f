using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>A conversation in the list, and the friend's invitation to a party if there is one. Entries for the same friend are equal.</summary>
public sealed class ChatEntry(ZenkChat chat, ZenkLobbyInvite? invite) : IEquatable<ChatEntry>
{
    /// <summary>The chat service updates this object when new messages arrive.</summary>
    public ZenkChat Chat { get; } = chat ?? throw new ArgumentNullException(nameof(chat));
    public ZenkLobbyInvite? Invite { get; } = invite;

    public string Id => Chat.Group?.Id ?? Chat.Friend.Id;
    public ZenkFriend Friend => Chat.Friend;
    public string LastMessage => Chat.Message;
    public int UnreadCount => Chat.UnreadMsgsCount;
    public bool HasInvite => Invite != null;
    public long Timestamp => Invite?.Timestamp ?? Chat.Timestamp;

    public bool Equals(ChatEntry? other) => other?.Id == Id;

    public override bool Equals(object? other) => Equals(other as ChatEntry);

    public override int GetHashCode() => Id.GetHashCode();
}
