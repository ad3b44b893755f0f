using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>What members of a clan are called and may do. The lower the number of a role, the higher its rank.</summary>
public static class ClanRoles
{
    public const int Leader = 0;
    public const int CoLeader = 10;
    public const int Elder = 100;
    public const int Member = 1000;

    private static readonly IReadOnlyDictionary<int, string> _names = new Dictionary<int, string>
    {
        [Leader] = "<color=#FCBB4A>Leader</color>",
        [CoLeader] = "Co-Leader",
        [30] = "Quellix Developer",
        [31] = "3D Animator",
        [32] = "3D Modeller",
        [33] = "Designer",
        [34] = "Community Manager",
        [35] = "BDM",
        [36] = "Assistant",
        [Elder] = "Elder",
        [Member] = "Member",
    };

    /// <summary>As text with marks.</summary>
    public static string GetRoleName(int roleId) => _names.GetValueOrDefault(roleId, "Unknown");

    public static bool IsLeader(int roleId) => roleId == Leader;

    /// <summary>Null for what is not worth a line.</summary>
    public static string? GetPermissionName(ZenkClanMemberRolePermission permission) =>
        permission switch
        {
            ZenkClanMemberRolePermission.ChangeClanSettings => Texts.Get("Clan/ChangeClanSettings"),
            ZenkClanMemberRolePermission.AcceptMember => Texts.Get("Clan/AcceptMembers"),
            ZenkClanMemberRolePermission.InviteMember => Texts.Get("Clan/InviteMembers"),
            ZenkClanMemberRolePermission.UpgradeClanMembersCount => Texts.Get("Clan/UpgradeMembersCount"),
            _ => null,
        };

    /// <summary>The signed-in player may do this in their clan.</summary>
    public static bool HasMyPermission(ZenkClanMemberRolePermission permission) =>
        ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetMyClanMember().HasPermission(permission);

    public static bool IsMyClan(ZenkClan clan) =>
        ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetClan().Id == clan.Id;

    /// <summary>"Members 12/50".</summary>
    public static string FormatMembersCount(int count, int max) => $"{Texts.Get("Clan/MembersTab")} {count}/{max}";

    public static string FormatMembersCount(ZenkClan clan) => FormatMembersCount(clan.MembersCount, clan.MaxMembersCount);

    public static string FormatTag(string tag) => $"[{tag}]";
}
