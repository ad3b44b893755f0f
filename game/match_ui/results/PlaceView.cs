using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The player in first, second or third place.</summary>
public sealed class PlaceView : View
{
    /// <summary>From 1 to 3.</summary>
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

    /// <summary>Null if the place is not taken.</summary>
    public void Show(PhotonPlayer? player)
    {
        SetVisible(player != null);
        if (player == null)
            return;
        _nameText.ShowName(player, $"{_place}  ");
        _nameText.Color = player.GetTeam() == Team.Ct ? _ctColor : _trColor;
        _avatarImage.Sprite = AvatarManager.GetAvatar(player);
    }
}
