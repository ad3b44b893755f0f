/*
 * Fills the widgets of one player from the given PhotonPlayer and then makes the view visible,
 * with Show as the step that derived views extend.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows a player's name, avatar and badge.</summary>
public class PlayerView : View
{
    [Field]
    private Label? _uidText;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _iconImage = null!;

    [Field]
    private Image? _badgeImage;

    [Field]
    private Color _ctColor = Color.White;

    [Field]
    private Color _trColor = Color.White;

    /// <summary>Shows the player's current state. It does not update by itself.</summary>
    public virtual void Show(PhotonPlayer player)
    {
        ArgumentNullException.ThrowIfNull(player);
        _nameText.ShowName(player);
        // Every team other than Ct gets the second colour, including a player without a team.
        _nameText.Color = player.GetTeam() == Team.Ct ? _ctColor : _trColor;
        // The id label and the badge are optional, so a layout may leave them unassigned.
        if (_uidText != null)
            _uidText.Text = $"ID {player.GetUid()}";
        _iconImage.Sprite = AvatarManager.GetAvatar(player);
        if (_badgeImage != null)
            PlayerBadgeImage.ShowBadge(_badgeImage, player);
        Show();
    }
}
