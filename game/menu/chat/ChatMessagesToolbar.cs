using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>With whom the player talks. A click opens what one can do about them.</summary>
public sealed class ChatMessagesToolbar : View, IPointerClick
{
    [Field]
    private AvatarImage _avatarImage = null!;

    /// <summary>Its text in the content is the form: {0} the name, {1} what they do while online, {2} the same while they are not.</summary>
    [Field]
    private Label _nameAndStateTemplate = null!;

    [Field]
    private Label _uidText = null!;

    [Field]
    private FriendActionPopupMenu _friendActionPopupMenu = null!;

    private string? _nameTemplate;
    private ZenkFriend? _friend;

    public IFriendActionListener? Listener
    {
        set => _friendActionPopupMenu.Listener = value;
    }

    public void Show(ZenkChat chat)
    {
        // The template's own text is a form only until the first use.
        _nameTemplate ??= _nameAndStateTemplate.Text;
        Show();
        _friend = chat.Friend;
        _avatarImage.SetAvatar(_friend.Avatar);
        _uidText.Text = "ID " + _friend.Uid;
        var isOnline = _friend.OnlineStatus == OnlineStatus.StateOnline;
        var state = PlayerTexts.GetStatusText(_friend);
        var name = TextUtils.CleanText(_friend.Name);
        _nameAndStateTemplate.Text = TextUtils.Format(_nameTemplate, name, isOnline ? state : "", isOnline ? "" : state);
    }

    public override void Hide()
    {
        base.Hide();
        _friend = null;
        _friendActionPopupMenu.Hide();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (_friend == null)
            return;
        _friendActionPopupMenu.Show(_friend, e.Position);
        SoundManager.Instance.PlayClick();
    }
}

/// <summary>An invitation into a party, with its two answers.</summary>
public sealed class LobbyInvitePanel : View
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Button _acceptButton = null!;

    [Field]
    private Button _rejectButton = null!;

    public Action? AcceptHandler { get; set; }
    public Action? RejectHandler { get; set; }

    protected override void OnCreated()
    {
        _acceptButton.Clicked += () => AcceptHandler?.Invoke();
        _rejectButton.Clicked += () => RejectHandler?.Invoke();
    }

    public void SetInvite(ZenkLobbyInvite invite) => _nameText.Text = TextUtils.CleanText(invite.Friend.Name);
}
