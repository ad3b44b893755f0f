/*
 * Turns a friend message into a ZenkFriend: PlayerMapper fills the player fields of the new object
 * handed to it, then the relationship is added through the enum mapper.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Friends.Mappers;

public sealed class FriendMapper : MessageMapper<PlayerFriend, ZenkFriend>
{
    public static readonly FriendMapper Instance = new();

    public override ZenkFriend ToOriginal(PlayerFriend proto)
    {
        var friend = PlayerMapper.Instance.ToOriginal(proto.Player, new ZenkFriend());
        friend.Relationship = EnumMapper<Protobuf.RelationshipStatus, RelationshipStatus>.ToOriginal(proto.RelationshipStatus);
        return friend;
    }
}
