using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// A place in a party. It is free, reserved for an invited player, or taken. A click on another player opens a menu of actions.
/// </summary>
public abstract class LobbyPlayerView : View, IPointerClick
{
    /// <summary>Hidden in a free place.</summary>
    [Field]
    private SceneObject _card = null!;

    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Color _waitAvatarColor;

    [Field]
    private Color _waitNameColor;

    [Field]
    private Image _badgeImage = null!;

    [Field]
    private FriendActionPopupMenu _lobbyMemberPopup = null!;

    /// <summary>Null in a free place.</summary>
    public ZenkFriend? Member { get; private set; }

    protected AvatarImage Avatar => _avatarImage;
    protected Label NameText => _nameText;

    /// <summary>The colours for players who have joined. Invited players have other ones.</summary>
    protected abstract (Color Avatar, Color Name) JoinedColors { get; }

    protected void Bind(ZenkFriend member, int badgeId, bool isJoined)
    {
        ArgumentNullException.ThrowIfNull(member);
        Member = member;
        ShowPlayer(true);
        _avatarImage.SetAvatar(member.Avatar);
        _nameText.Text = member.Name;
        (_avatarImage.Color, _nameText.Color) = isJoined ? JoinedColors : (_waitAvatarColor, _waitNameColor);
        _badgeImage.Sprite = badgeId == 0 ? null : Badges.GetSprite(badgeId);
        _badgeImage.Enabled = _badgeImage.Sprite != null;
    }

    public virtual void Clear()
    {
        Member = null;
        ShowPlayer(false);
        _nameText.Text = "";
        _badgeImage.Enabled = false;
    }

    protected virtual void ShowPlayer(bool isShown)
    {
        _card.SetActive(isShown);
        _avatarImage.SceneObject.SetActive(isShown);
        _nameText.SceneObject.SetActive(isShown);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Member != null && !Member.IsLocal())
            _lobbyMemberPopup.Show(Member, e.Position);
    }
}
