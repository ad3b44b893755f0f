using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Members;

/// <summary>Shows a role with its permissions, and a button that assigns it.</summary>
public sealed class ClanMemberRoleView : View
{
    [Field]
    private Label _title = null!;

    [Field]
    private TextView _rolePermissionView = null!;

    /// <summary>The highest number of permissions to list.</summary>
    [Field]
    private int _permissionsCount;

    [Field]
    private ButtonEx _buttonEx = null!;

    private ZenkClanMemberRole _role = null!;

    public Action<short>? Clicked { get; set; }

    /// <param name="extraLines">Further rights, which are not permissions of the backend.</param>
    public void Initialize(ZenkClanMemberRole role, params string[] extraLines)
    {
        _role = role;
        _title.Text = role.Name;
        var lines = new ViewPool<TextView>(_rolePermissionView, _permissionsCount);
        foreach (var line in role.Permissions.Select(ClanRoles.GetPermissionName).OfType<string>().Concat(extraLines))
            lines.Get().SetText(line);
        lines.HideUnused();
        _buttonEx.Clicked += () => Clicked?.Invoke((short)role.Id);
    }

    public void Refresh(ZenkClanMember me, ZenkClanMember target)
    {
        var isAssigned = target.RoleId == _role.Id;
        _buttonEx.Label!.Text = Texts.Get(isAssigned ? "Clan/Assigned" : "Clan/Assign");
        _buttonEx.Interactable = !isAssigned && MayAssign(me.RoleId, target.RoleId, _role.Id) && me.Id != target.Id;
    }

    /// <summary>Members can only change lower roles than their own, and only assign lower ones.</summary>
    internal static bool MayAssign(int myRole, int role, int newRole) => myRole < newRole && myRole < role;
}
