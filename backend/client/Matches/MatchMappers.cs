/*
 * Turns match messages from the backend into the client's match objects, and clans and players
 * back into messages. FinishedMatchMapper picks the player or the clan form of a match and hands
 * the nested lists to the other two mappers; a clan maps its own players through
 * MatchPlayerMapper. The mappers hold no state, so one shared Instance of each is enough.
 */
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Matches.Mappers;

public sealed class FinishedMatchMapper : MessageMapper<FinishedMatch, ZenkMatch>
{
    public static readonly FinishedMatchMapper Instance = new();

    /// <summary>
    /// A Regular match is built from its players and any other type from its clans. The constructor
    /// chosen here decides which of Players and Clans can be read later.
    /// </summary>
    public override ZenkMatch ToOriginal(FinishedMatch proto)
    {
        var properties = PropertyMapper.Instance.ToOriginalArray(proto.Properties);
        var match =
            proto.MatchType == Protobuf.MatchType.Regular
                ? new ZenkMatch(MatchPlayerMapper.Instance.ToOriginalArray(proto.Players), proto.Version, properties)
                : new ZenkMatch(MatchClanMapper.Instance.ToOriginalArray(proto.Clans), proto.Version, properties);
        // Replaces the current time that a new ZenkMatch starts with.
        match.StartTime = proto.StartDate;
        match.FinishTime = proto.FinishDate;
        match.State = EnumMapper<MatchState, ZenkMatchState>.ToOriginal(proto.State);
        match.MatchId = proto.MatchId;
        match.CreatorId = proto.CreatorId;
        match.Region = proto.Region;
        match.SeasonId = proto.SeasonId;
        return match;
    }
}

public sealed class MatchClanMapper : MessageMapper<MatchClan, ZenkMatchClan>
{
    public static readonly MatchClanMapper Instance = new();

    public override ZenkMatchClan ToOriginal(MatchClan proto) =>
        new(
            proto.ClanId,
            MatchPlayerMapper.Instance.ToOriginalArray(proto.Players),
            PropertyMapper.Instance.ToOriginalArray(proto.Properties)
        )
        {
            Tag = proto.ClanTag,
            Name = proto.ClanName,
            Avatar = ZenkAvatar.Create(proto.AvatarId, null),
        };

    /// <summary>
    /// Tag, name and avatar are not sent, so a clan that goes to a message and back loses them. The
    /// collection initializers add to the message's existing lists rather than assign new ones.
    /// </summary>
    public override MatchClan ToProto(ZenkMatchClan original) =>
        new()
        {
            ClanId = original.Id,
            Players = { MatchPlayerMapper.Instance.ToProtoArray(original.Players.Players) },
            Properties = { PropertyMapper.Instance.ToProtoArray(original.Properties.Properties) },
        };
}

public sealed class MatchPlayerMapper : MessageMapper<MatchPlayer, ZenkMatchPlayer>
{
    public static readonly MatchPlayerMapper Instance = new();

    public override ZenkMatchPlayer ToOriginal(MatchPlayer proto) =>
        new(proto.PlayerId, PropertyMapper.Instance.ToOriginalArray(proto.Properties))
        {
            Uid = proto.PlayerUid,
            Name = proto.PlayerName,
            Avatar = ZenkAvatar.Create(proto.AvatarId, null),
        };

    /// <summary>
    /// Only the id and the properties are written; Uid, Name and Avatar stay behind.
    /// </summary>
    public override MatchPlayer ToProto(ZenkMatchPlayer original) =>
        new() { PlayerId = original.PlayerId, Properties = { PropertyMapper.Instance.ToProtoArray(original.Properties.Properties) } };
}
