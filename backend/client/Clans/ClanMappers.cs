/*
 * Turns the backend's protobuf messages about clans, members, roles, prices and requests into the
 * client's own objects. Each message mapper is reached through its static Instance and hands
 * nested messages to further mappers, such as a request's clan to ClanMapper. The static enum
 * mappers also convert back to protobuf. A clan or request type outside the known range throws,
 * which fails the whole message around it, while an unfamiliar permission is read as Unknown.
 */
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends.Mappers;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Clans.Mappers;

public sealed class ClanMapper : MessageMapper<Clan, ZenkClan>
{
    public static readonly ClanMapper Instance = new();

    /// <summary>
    /// A null clan is rejected here, so the request mappers test for a missing clan before they
    /// call this method. The avatar is created from its id alone, with null for the picture bytes.
    /// </summary>
    public override ZenkClan ToOriginal(Clan clanProto)
    {
        ArgumentNullException.ThrowIfNull(clanProto);
        return new ZenkClan
        {
            Id = clanProto.Id,
            Avatar = ZenkAvatar.Create(clanProto.AvatarId, null),
            Name = clanProto.Name,
            Tag = clanProto.Tag,
            Description = clanProto.Description,
            MembersCount = clanProto.MebersCount,
            MaxMembersCount = clanProto.MaxMemberCount,
            ClanType = ClanTypeMapper.ToOriginal(clanProto.ClanType),
            CreateDate = clanProto.CreateDate,
        };
    }
}

/// <summary>The numbers are the same on both sides. Unknown ones are rejected.</summary>
public static class ClanTypeMapper
{
    /// <summary>
    /// Both enums use 0 to 2 alike, so a cast is enough once the range is checked; 3 throws and
    /// does not become NoneType.
    /// </summary>
    public static ZenkClanType ToOriginal(ClanType clanType) =>
        (int)clanType is >= 0 and <= 2 ? (ZenkClanType)clanType : throw new ArgumentOutOfRangeException(nameof(clanType), clanType, null);

    /// <summary>
    /// NoneType (3) throws, so a screen must not pass on its value for no selection.
    /// </summary>
    public static ClanType ToProto(ZenkClanType zenkClanType) =>
        (int)zenkClanType is >= 0 and <= 2
            ? (ClanType)zenkClanType
            : throw new ArgumentOutOfRangeException(nameof(zenkClanType), zenkClanType, null);
}

/// <inheritdoc cref="ClanTypeMapper"/>
public static class ClanRequestTypeMapper
{
    /// <summary>
    /// 0 (None) is accepted too, so a request whose type was left unset is mapped and not rejected.
    /// </summary>
    public static ZenkClanRequestType ToOriginal(RequestType proto) =>
        (int)proto is >= 0 and <= 2 ? (ZenkClanRequestType)proto : throw new ArgumentOutOfRangeException(nameof(proto), proto, null);

    public static RequestType ToProto(ZenkClanRequestType original) =>
        (int)original is >= 0 and <= 2 ? (RequestType)original : throw new ArgumentOutOfRangeException(nameof(original), original, null);
}

/// <summary>The client's numbers are higher by one, because 0 means unknown.</summary>
public static class ClanMemberRolePermissionMapper
{
    /// <summary>
    /// The last client number, 10, is also the number of known permissions, because Unknown takes 0
    /// and the rest follow without gaps. If a permission is appended to the enum, this must name
    /// the new last one, or the new one is read as Unknown and throws when sent.
    /// </summary>
    private const int Count = (int)ZenkClanMemberRolePermission.UpgradeClanMembersCount;

    /// <summary>
    /// Backend 3 becomes 4 (KickMemberLess) and 9 becomes 10. 10 or a negative number becomes
    /// Unknown, so one unfamiliar permission does not make the whole role fail.
    /// </summary>
    public static ZenkClanMemberRolePermission ToOriginal(ClanMemberRolePermission proto) =>
        (int)proto is >= 0 and < Count ? (ZenkClanMemberRolePermission)(proto + 1) : ZenkClanMemberRolePermission.Unknown;

    /// <summary>
    /// The way back: 4 becomes 3 and 10 becomes 9. Unknown has no backend number and throws.
    /// </summary>
    public static ClanMemberRolePermission ToProto(ZenkClanMemberRolePermission original) =>
        (int)original is > 0 and <= Count
            ? (ClanMemberRolePermission)(original - 1)
            : throw new ArgumentOutOfRangeException(nameof(original), original, null);
}

public sealed class ClanMemberMapper : MessageMapper<ClanMember, ZenkClanMember>
{
    public static readonly ClanMemberMapper Instance = new();

    /// <summary>The clan service adds the role.</summary>
    public override ZenkClanMember ToOriginal(ClanMember proto) =>
        new()
        {
            Friend = FriendMapper.Instance.ToOriginal(proto.PlayerFriend),
            ClanId = proto.ClanId,
            RoleId = proto.RoleId,
            CreateDate = proto.CreateDate,
        };
}

public sealed class ClanMemberRoleMapper : MessageMapper<ClanMemberRole, ZenkClanMemberRole>
{
    public static readonly ClanMemberRoleMapper Instance = new();

    public override ZenkClanMemberRole ToOriginal(ClanMemberRole proto) =>
        new()
        {
            Id = proto.Id,
            Name = proto.Name,
            Level = proto.Level,
            Description = proto.Descripption,
            Permissions = [.. proto.Permissions.Select(ClanMemberRolePermissionMapper.ToOriginal)],
        };
}

public sealed class ClanSettingsMapper : MessageMapper<ClanSettings, ZenkClanSettings>
{
    public static readonly ClanSettingsMapper Instance = new();

    public override ZenkClanSettings ToOriginal(ClanSettings proto) =>
        new()
        {
            InitialMembersCount = proto.InitialMembersCount,
            MembersCountLimit = proto.MembersCountLimit,
            MembersCountUpgradeCost = ToCost(proto.MembercCountUpgradeCost),
            ClanRenameCost = ToCost(proto.ChangeClanNameOrTagCost),
            ClanCreateCost = ToCost(proto.ClanCreateCost),
        };

    /// <summary>
    /// A protobuf message field that was not sent is null, and ZenkClanSettings takes a null price
    /// as free.
    /// </summary>
    private static ZenkCurrencyAmount? ToCost(CurrencyAmount? cost) => cost == null ? null : CurrencyAmountMapper.Instance.ToOriginal(cost);
}

public sealed class ClanJoinRequestMapper : MessageMapper<ClanJoinRequest, ZenkClanJoinRequest>
{
    public static readonly ClanJoinRequestMapper Instance = new();

    /// <summary>
    /// A missing clan or sender gives null, but a request type outside 0 to 2 throws, so no request
    /// is returned.
    /// </summary>
    public override ZenkClanJoinRequest ToOriginal(ClanJoinRequest proto) =>
        new()
        {
            Id = proto.Id,
            Clan = proto.Clan is { } clan ? ClanMapper.Instance.ToOriginal(clan) : null,
            RequestSender = ToPlayer(proto.RequestSender),
            CreateDate = proto.CreateDate,
            RequestType = ClanRequestTypeMapper.ToOriginal(proto.RequestType),
            CloseDate = proto.CloseDate,
        };

    /// <summary>
    /// Internal because ClanInviteRequestMapper also uses it, for the sender and for the invited
    /// player.
    /// </summary>
    internal static ZenkPlayer? ToPlayer(Protobuf.Player? player) => player == null ? null : PlayerMapper.Instance.ToOriginal(player);
}

public sealed class ClanInviteRequestMapper : MessageMapper<ClanInviteRequest, ZenkClanInviteRequest>
{
    public static readonly ClanInviteRequestMapper Instance = new();

    public override ZenkClanInviteRequest ToOriginal(ClanInviteRequest proto) =>
        new()
        {
            Id = proto.Id,
            Clan = proto.Clan is { } clan ? ClanMapper.Instance.ToOriginal(clan) : null,
            RequestSender = ClanJoinRequestMapper.ToPlayer(proto.RequestSender),
            InvitedPlayer = ClanJoinRequestMapper.ToPlayer(proto.InvitedPlayer),
            CreateDate = proto.CreateDate,
            RequestType = ClanRequestTypeMapper.ToOriginal(proto.RequestType),
            CloseDate = proto.CloseDate,
        };
}
