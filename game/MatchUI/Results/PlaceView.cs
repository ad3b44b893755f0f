using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the player in first, second or third place.</summary>
public sealed class PlaceView : View
{
    /// <summary>The place, starting with 1.</summary>
    [Field]
    private int _place = 1;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _avatarImage = null!;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    /// <summary>Shows the player, or nothing if there is none.</summary>
    public void Show(PhotonPlayer? player)
    {
        SetVisible(player != null);
        if (player == null)
            return;
        _nameText.ShowName(player, $"{_place}  ", separator: "\n");
        _nameText.Color = player.GetTeam() == Team.Ct ? _ctColor : _trColor;
        _avatarImage.Sprite = AvatarManager.GetAvatar(player);
    }
}
