using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Clan.Members;

/// <summary>A member with their role, and since when they have been one.</summary>
public sealed class ClanMemberRowView : PlayerRowView
{
    [Field]
    private Label _roleText = null!;

    [Field]
    private Label? _joinDateText;

    [Field]
    private Color _leaderColor;

    [Field]
    private Color _defaultColor;

    public void SetMember(ZenkClanMember member)
    {
        _roleText.Text = ClanRoles.GetRoleName(member.RoleId);
        _roleText.Color = ClanRoles.IsLeader(member.RoleId) ? _leaderColor : _defaultColor;
        if (_joinDateText != null)
            _joinDateText.Text = TextUtils.Format(
                Texts.Get("Clan/JoinDate"),
                TimeUtils.FormatDate(TimeUtils.FromUnixTimeMilliseconds(member.CreateDate))
            );
        // The player's own record is newer than what the clan says of them.
        SetPlayer(member.Friend.IsLocal() ? ZenkPlayerService.Instance!.Player! : member.Friend);
    }
}
