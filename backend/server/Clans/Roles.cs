/*
 * Answers what a clan member may do from a fixed table of roles, each with its set of permissions.
 * The checks look a role up by its id, and those on another member also compare the two ids. A
 * smaller id means a higher rank, the reverse of the level in the table.
 */
using static Korvanth.Zenk.Protobuf.ClanMemberRolePermission;

namespace Korvanth.Zenk.Server.Clans;

/// <summary>The roles of clan members.</summary>
internal static class Roles
{
    public static readonly ClanMemberRole[] All =
    [
        Describe(ClanKeys.Leader, "Leader", 100, Enum.GetValues<ClanMemberRolePermission>()),
        Describe(
            ClanKeys.CoLeader,
            "Co-Leader",
            50,
            ChangeClanSettings,
            AcceptMember,
            InviteMember,
            KickMemberLess,
            AssignRoleLess,
            CreateClanBattle,
            JoinClanBattle,
            UpgradeClanMembersCount
        ),
        Describe(ClanKeys.Elder, "Elder", 20, AcceptMember, InviteMember, CreateClanBattle, JoinClanBattle),
        Describe(ClanKeys.Member, "Member", 10, JoinClanBattle),
    ];

    /// <summary>
    /// An id outside the table throws, because the lookup has no fallback.
    /// </summary>
    public static bool May(int role, ClanMemberRolePermission permission) => Get(role).Permissions.Contains(permission);

    public static bool MayKick(int role, int other) => Reaches(role, other, KickMemberLess, KickMemberEqual);

    /// <summary>Members cannot change the role of a superior, or assign a role as high as their own.</summary>
    public static bool MayAssign(int role, int other, int given) => given > role && Reaches(role, other, AssignRoleLess, AssignRoleEqual);

    /// <summary>
    /// Leadership can't be handed out this way, and unknown ids give false instead of an exception.
    /// </summary>
    public static bool IsGivable(int role) => role != ClanKeys.Leader && All.Any(known => known.Id == role);

    /// <summary>
    /// A superior has a smaller id and matches neither side, so no permission reaches upwards.
    /// </summary>
    private static bool Reaches(int role, int other, ClanMemberRolePermission less, ClanMemberRolePermission equal) =>
        other > role && May(role, less) || other == role && May(role, equal);

    private static ClanMemberRole Get(int role) => All.First(known => known.Id == role);

    private static ClanMemberRole Describe(int id, string name, int level, params ClanMemberRolePermission[] permissions) =>
        new()
        {
            Id = id,
            Name = name,
            Level = level,
            Permissions = { permissions },
        };
}
