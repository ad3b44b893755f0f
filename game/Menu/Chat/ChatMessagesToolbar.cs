using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>Shows the other player of a conversation. A click opens their context menu.</summary>
public sealed class ChatMessagesToolbar : View, IPointerClick
{
    [Field]
    private AvatarImage _avatarImage = null!;

    /// <summary>Its text in the content is a format: {0} is the name, {1} the status of a player who is online, {2} any other status.</summary>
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
        // Read the format before the first text replaces it.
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

/// <summary>Shows an invitation to a party, with buttons to accept and decline it.</summary>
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
