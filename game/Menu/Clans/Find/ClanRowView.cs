/*
 * Shows one clan as a list row and adapts its buttons to the player and the clan. The buttons and
 * the closed message are optional, so the same view works in layouts without them.
 */
using Korvanth.Vashmere.Main.Clan.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Find;

/// <summary>A clan in a list, with buttons for the possible actions.</summary>
public sealed class ClanRowView : View
{
    [Field]
    private Label _tagText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _membersCountText = null!;

    [Field]
    private SceneObject? _closedClanMessage;

    [Field]
    private ClanActionButton? _primaryAction;

    /// <summary>Hidden if the clan is full.</summary>
    [Field]
    private ClanActionButton? _secondaryButton;

    public void SetClan(ZenkClan clan)
    {
        (_tagText.Text, _nameText.Text) = (ClanRoles.FormatTag(clan.Tag), clan.Name);
        _avatarImage.SetAvatar(clan.Avatar);
        _membersCountText.Text = ClanRoles.FormatMembersCount(clan);
        _primaryAction.IfAlive()?.SetClan(clan);
        _secondaryButton.IfAlive()?.SetClan(clan);
        // Has to follow SetClan on the button, so that a full clan, such as 50 of 50, hides it
        // whatever that call has set.
        if (clan.MembersCount >= clan.MaxMembersCount)
            _secondaryButton.IfAlive()?.SceneObject.SetActive(false);
        // Meant for players who could join: someone who is already in a clan doesn't see it.
        _closedClanMessage.IfAlive()?.SetActive(!ZenkClanService.Instance!.IsInClan() && clan.ClanType == ZenkClanType.Closed);
    }

    public void Clear() => _avatarImage.Clear();
}
