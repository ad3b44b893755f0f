/*
 * Shows one clan member and turns clicks on its buttons into calls to the page's handlers.
 * Initialize must run before SetMember, because it gives each role view the role that its Refresh
 * compares with. SetMember stores the member and sets each button by the roles of both players.
 * Clicks go through Pass, which drops them while no member is shown.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Members;

/// <summary>Shows a member and buttons for changing their role or kicking them. The page handles the clicks.</summary>
public sealed class ClanMemberDetailsView : View
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _roleText = null!;

    [Field]
    private ClanMemberRoleView _memberRoleView = null!;

    [Field]
    private ClanMemberRoleView _elderRoleView = null!;

    [Field]
    private ClanMemberRoleView _coLeaderRoleView = null!;

    [Field]
    private Button _kickMemberButton = null!;

    [Field]
    private Button _changeToLeader = null!;

    [Field]
    private Color _leaderColor;

    [Field]
    private Color _defaultColor;

    /// <summary>Null while the view is hidden.</summary>
    public ZenkClanMember? Member { get; private set; }
    public Action<ZenkClanMember>? KickHandler { get; set; }
    public Action<ZenkClanMember>? ChangeToLeaderHandler { get; set; }
    public Action<ZenkClanMember, short>? AssignRoleHandler { get; set; }

    private ClanMemberRoleView[] RoleViews => [_memberRoleView, _elderRoleView, _coLeaderRoleView];

    public void Initialize()
    {
        var clans = ZenkClanService.Instance!;
        var battles = Texts.Get("Clan/CreateClanBattles");
        _memberRoleView.Initialize(clans.GetRole(ClanRoles.Member));
        _elderRoleView.Initialize(clans.GetRole(ClanRoles.Elder), battles);
        _coLeaderRoleView.Initialize(
            clans.GetRole(ClanRoles.CoLeader),
            TextUtils.Format(Texts.Get("Clan/AssignRolePermission"), " Elder"),
            battles
        );
        // AssignRoleHandler is read at the click, so the page can set it after Initialize.
        foreach (var view in RoleViews)
            view.Clicked = roleId => Pass(member => AssignRoleHandler?.Invoke(member, roleId));
        _kickMemberButton.Clicked += () => Pass(member => KickHandler?.Invoke(member));
        _changeToLeader.Clicked += () => Pass(member => ChangeToLeaderHandler?.Invoke(member));
    }

    private void Pass(Action<ZenkClanMember> handler)
    {
        if (Member is { } member)
            handler(member);
    }

    /// <summary>
    /// Must also be called again after a change of the local player's role, since the buttons
    /// depend on it.
    /// </summary>
    public void SetMember(ZenkClanMember member)
    {
        Member = member;
        _avatarImage.SetAvatar(member.Friend.Avatar);
        _nameText.Text = PlayerTexts.GetDisplayName(member.Friend);
        _roleText.Text = ClanRoles.GetRoleName(member.RoleId);
        _roleText.Color = ClanRoles.IsLeader(member.RoleId) ? _leaderColor : _defaultColor;
        var me = ZenkClanService.Instance!.GetMyClanMember();
        foreach (var view in RoleViews)
            view.Refresh(me, member);
        // A lower role number means a higher rank, so a co-leader can kick an elder but not
        // another co-leader.
        _kickMemberButton.Interactable = MayKick(me.RoleId, member.RoleId);
        // A leader can hand over the role only to somebody else.
        _changeToLeader.Interactable = ClanRoles.IsLeader(me.RoleId) && member.Id != me.Id;
    }

    /// <summary>True if a role can kick members of another role. Elders can't kick anybody.</summary>
    internal static bool MayKick(int myRole, int role) => myRole < role && myRole != ClanRoles.Elder;

    public override void Hide()
    {
        base.Hide();
        _avatarImage.Clear();
        // From here on Pass ignores clicks, and the members page no longer updates the view.
        Member = null;
    }
}
