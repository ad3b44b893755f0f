using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Clan.Members;

/// <summary>A clan member in a list, with their role and the date of joining.</summary>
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
        // The clan's record of the local player may be outdated.
        SetPlayer(member.Friend.IsLocal() ? ZenkPlayerService.Instance!.Player! : member.Friend);
    }
}
