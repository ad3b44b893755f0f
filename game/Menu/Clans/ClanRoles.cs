using Korvanth.Zenk.Api;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The names and permissions of clan roles. A lower id means a higher role.</summary>
public static class ClanRoles
{
    public const int Leader = ClanKeys.Leader;
    public const int CoLeader = ClanKeys.CoLeader;
    public const int Elder = ClanKeys.Elder;
    public const int Member = ClanKeys.Member;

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

    /// <summary>Returns the name as rich text.</summary>
    public static string GetRoleName(int roleId) => _names.GetValueOrDefault(roleId, "Unknown");

    public static bool IsLeader(int roleId) => roleId == Leader;

    /// <summary>Returns null for permissions that are not listed.</summary>
    public static string? GetPermissionName(ZenkClanMemberRolePermission permission) =>
        permission switch
        {
            ZenkClanMemberRolePermission.ChangeClanSettings => Texts.Get("Clan/ChangeClanSettings"),
            ZenkClanMemberRolePermission.AcceptMember => Texts.Get("Clan/AcceptMembers"),
            ZenkClanMemberRolePermission.InviteMember => Texts.Get("Clan/InviteMembers"),
            ZenkClanMemberRolePermission.UpgradeClanMembersCount => Texts.Get("Clan/UpgradeMembersCount"),
            _ => null,
        };

    /// <summary>True if the local player has this permission in their clan.</summary>
    public static bool HasMyPermission(ZenkClanMemberRolePermission permission) =>
        ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetMyClanMember().HasPermission(permission);

    public static bool IsMyClan(ZenkClan clan) =>
        ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetClan().Id == clan.Id;

    /// <summary>Returns a text such as "Members 12/50".</summary>
    public static string FormatMembersCount(int count, int max) => $"{Texts.Get("Clan/MembersTab")} {count}/{max}";

    public static string FormatMembersCount(ZenkClan clan) => FormatMembersCount(clan.MembersCount, clan.MaxMembersCount);

    public static string FormatTag(string tag) => $"[{tag}]";
}
