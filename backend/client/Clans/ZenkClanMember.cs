using Korvanth.Zenk.Friends;

namespace Korvanth.Zenk.Clans;

public enum ZenkClanMemberRolePermission
{
    Unknown = 0,
    ChangeClanSettings = 1,
    AcceptMember = 2,
    InviteMember = 3,
    KickMemberLess = 4,
    KickMemberEqual = 5,
    AssignRoleLess = 6,
    AssignRoleEqual = 7,
    CreateClanBattle = 8,
    JoinClanBattle = 9,
    UpgradeClanMembersCount = 10,
}

public sealed class ZenkClanMemberRole
{
    /// <summary>Replaces roles that the backend's list does not contain. It has no permissions and the lowest rank.</summary>
    public static readonly ZenkClanMemberRole Unknown = new()
    {
        Id = -1,
        Level = short.MinValue,
        Name = "Unknown",
        Description = "Unknown",
    };

    public int Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The highest level is the leader's.</summary>
    public int Level { get; init; }
    public string Description { get; init; } = "";
    public ZenkClanMemberRolePermission[] Permissions { get; init; } = [];
}

public sealed class ZenkClanMember
{
    public ZenkFriend Friend { get; set; } = null!;
    public string ClanId { get; set; } = "";
    public int RoleId { get; set; }
    public ZenkClanMemberRole Role { get; set; } = ZenkClanMemberRole.Unknown;

    /// <summary>The time when the member joined.</summary>
    public long CreateDate { get; set; }

    public string Id => Friend.Id;

    public bool HasPermission(ZenkClanMemberRolePermission permission) => Role.Permissions.Contains(permission);
}
