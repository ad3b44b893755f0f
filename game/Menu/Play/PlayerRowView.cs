/*
 * Fills a row from a ZenkPlayer and colours its background by selection. SetPlayer sets each part
 * again at every call, so a pooled row can be given to another player, and derived rows can
 * override it to show more. Selection is independent of the player and starts as unselected.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The base of all rows that show a player.</summary>
public class PlayerRowView : View
{
    /// <summary>
    /// Optional, like the status text and the clan picture: SetPlayer skips those that a row
    /// doesn't have.
    /// </summary>
    [Field]
    private Label? _uidText;

    [Field]
    private Label _nameText = null!;

    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Graphic _avatarStatusImage = null!;

    [Field]
    private Label? _statusText;

    [Field]
    private Graphic _backgroundImage = null!;

    [Field]
    private Color _selectedColor;

    [Field]
    private Color _unselectedColor;

    [Field]
    private Color _inGameColor;

    [Field]
    private Color _offlineColor;

    [Field]
    private MaskedAvatarImage? _clanAvatarImage;

    protected override void OnCreated() => SetSelected(false);

    public virtual void SetPlayer(ZenkPlayer player)
    {
        if (_uidText != null)
            _uidText.Text = "ID " + player.Uid;
        _nameText.Text = PlayerTexts.GetDisplayName(player);
        _avatarImage.SetAvatar(player.Avatar);
        // Only StateOnline gets the in-game colour, so a player who is away is coloured like one
        // who is offline. The status text uses the same colour.
        var color = player.OnlineStatus == OnlineStatus.StateOnline ? _inGameColor : _offlineColor;
        _avatarStatusImage.Color = color;
        if (_statusText != null)
            (_statusText.Text, _statusText.Color) = (PlayerTexts.GetStatusText(player), color);
        if (_clanAvatarImage != null)
            _clanAvatarImage.SetAvatar(ZenkClanService.Instance?.GetPlayerClanAvatar(player));
    }

    public void SetSelected(bool selected) => _backgroundImage.Color = selected ? _selectedColor : _unselectedColor;

    /// <summary>Releases the avatar's picture when the row goes back to its pool.</summary>
    public void ClearAvatar() => _avatarImage.Clear();
}
