/*
 * Converts conversations and messages from their protobuf form into the client's own classes. The
 * one-argument overloads implement the base mapper and choose defaults for the overloads with a
 * second argument, which do the work.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Mappers;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Chat.Mappers;

public sealed class ChatMapper : MessageMapper<ChatUser, ZenkChat>
{
    public static readonly ChatMapper Instance = new();

    public override ZenkChat ToOriginal(ChatUser proto) => ToOriginal(proto, proto.Group != null);

    /// <summary>
    /// With isGroup true, proto.Group must be set, because ToGroup reads it without a check. A
    /// missing player becomes an empty ZenkFriend, since the ZenkChat constructor rejects null.
    /// </summary>
    public ZenkChat ToOriginal(ChatUser proto, bool isGroup) =>
        new(
            proto.Player == null ? new ZenkFriend() : FriendMapper.Instance.ToOriginal(proto.Player),
            proto.Message,
            proto.Timestamp,
            proto.UnreadMsgsCount,
            isGroup ? ToGroup(proto.Group) : null
        );

    private static ZenkGroup ToGroup(Group group) =>
        new()
        {
            Id = group.Id,
            Name = group.Name,
            AvatarId = group.AvatarId,
            Players = PlayerMapper.Instance.ToOriginalList(group.Players),
        };
}

public sealed class ChatMessageMapper : MessageMapper<UserMessage, ZenkChatMessage>
{
    public static readonly ChatMessageMapper Instance = new();

    /// <summary>
    /// Leaves Sender null, which marks a message of the local player. Pass the friend to the other
    /// overload for received messages.
    /// </summary>
    public override ZenkChatMessage ToOriginal(UserMessage proto) => ToOriginal(proto, null);

    public ZenkChatMessage ToOriginal(UserMessage proto, ZenkFriend? friend) =>
        new()
        {
            Sender = friend,
            Message = proto.Message,
            Timestamp = proto.Timestamp,
            IsRead = proto.IsRead,
        };
}
