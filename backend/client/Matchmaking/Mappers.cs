/*
 * Turns matchmaking messages into the client's read models, one mapper for each level: a match
 * group holds teams, a team holds groups, and a group holds players. Each mapper hands its nested
 * list to the next one, so mapping a MatchGroup converts the whole tree. Failure causes are
 * converted separately, with a fallback.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking.Mapper;

public sealed class PlayerMapper : MessageMapper<Protobuf.Player, ZenkMatchmakingPlayer>
{
    public static readonly PlayerMapper Instance = new();

    /// <summary>
    /// Online and Confirmed are neighbouring bools passed by position, so swapping them would still
    /// compile.
    /// </summary>
    public override ZenkMatchmakingPlayer ToOriginal(Protobuf.Player proto) =>
        new(proto.Id, proto.Name, proto.Online, proto.Confirmed, proto.ClanId);
}

public sealed class GroupMapper : MessageMapper<Group, ZenkGroup>
{
    public static readonly GroupMapper Instance = new();

    public override ZenkGroup ToOriginal(Group proto) => new(PlayerMapper.Instance.ToOriginalList(proto.Players));
}

public sealed class TeamGroupMapper : MessageMapper<TeamGroup, ZenkTeamGroup>
{
    public static readonly TeamGroupMapper Instance = new();

    public override ZenkTeamGroup ToOriginal(TeamGroup proto) => new(GroupMapper.Instance.ToOriginalList(proto.Groups));
}

public sealed class MatchGroupMapper : MessageMapper<MatchGroup, ZenkMatchGroup>
{
    public static readonly MatchGroupMapper Instance = new();

    /// <summary>
    /// Only the teams need mapping; the filter condition is passed on unchanged.
    /// </summary>
    public override ZenkMatchGroup ToOriginal(MatchGroup proto) =>
        new(TeamGroupMapper.Instance.ToOriginalList(proto.Teams), proto.FilterCondition);
}

public sealed class FailCauseMapper : EnumMapper<MatchmakingFailCause, ZenkMatchmakingFailCause>
{
    /// <summary>The service may know more causes than the client.</summary>
    public static ZenkMatchmakingFailCause ToOriginalSafe(MatchmakingFailCause cause) =>
        TryToOriginal(cause, out var original) ? original : ZenkMatchmakingFailCause.Unknown;
}
