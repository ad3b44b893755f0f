using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Lobby;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Chat.Events;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>
/// Lists the player's conversations and shows the selected one. The order is: the friend that the player has just chosen to write to,
/// friends who have sent an invitation to their party, and then all others, latest first.
/// </summary>
public sealed class FriendChatTabController
    : TabController<FriendChatTabController>,
        IPagedDataSource<ZenkChatMessage>,
        IFriendActionListener
{
    private const int PageSize = 20;

    [Field]
    private ChatScrollView _chatScrollView = null!;

    [Field]
    private ChatMessagesView _messagesView = null!;

    [Field]
    private View _emptyMessagesView = null!;

    [Field]
    private Button _newDialogButton = null!;

    [Field]
    private FriendsSelectController _friendsSelectController = null!;

    private ZenkFriendsService _friends = null!;
    private ZenkChatService _chats = null!;
    private ZenkLobbyService _lobbies = null!;

    /// <summary>The friend with the latest message. Further messages from them don't change the order of the list.</summary>
    private string? _lastSenderId;

    /// <summary>Whether to focus the text field when the pending conversation opens.</summary>
    private bool _writesNext;

    /// <summary>False after the player has closed the pending conversation. Then it opens only by a click.</summary>
    private bool _opensPending;

    /// <summary>The friend that the player has chosen to write to. They stay first until the tab closes.</summary>
    public ZenkFriend? PendingFriend
    {
        get;
        set
        {
            field = value;
            _writesNext = _opensPending = value != null;
        }
    }

    public ChatEntry? SelectedChat { get; private set; }

    public override int NotificationCount =>
        ZenkChatService.Instance is { } chats ? chats.GetUnreaChatsCount() + ZenkLobbyService.Instance!.LobbyInvitesIncoming.Count : 0;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        (_friends, _chats, _lobbies) = (ZenkFriendsService.Instance!, ZenkChatService.Instance!, ZenkLobbyService.Instance!);
        _chatScrollView.ItemSelected = SelectChat;
        _messagesView.Init(this, PageSize);
        _messagesView.SetFriendActionListener(this);
        _messagesView.LobbyInvitePanel.AcceptHandler = AcceptInvite;
        _messagesView.LobbyInvitePanel.RejectHandler = RefuseInvite;
        _lobbies.IncomingInvitesChangedEvent.AddListener(RaiseNotificationCountChanged);
        _chats.UnreadChatsCountChangedEvent.AddListener(OnUnreadChatsCountChanged);
        _newDialogButton.Clicked += () => _friendsSelectController.Open(OnFriendPicked, ChatController.Instance);
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        _lobbies.IncomingInvitesChangedEvent.RemoveListener(RaiseNotificationCountChanged);
        _chats.UnreadChatsCountChangedEvent.RemoveListener(OnUnreadChatsCountChanged);
    }

    protected override void OnOpen()
    {
        _lobbies.IncomingInvitesChangedEvent.AddListener(OnIncomingInvitesChanged);
        _chats.MessageFromFriendEvent.AddListener(OnMessageFromFriend);
        _chats.ChatUpdatedEvent.AddListener(OnChatUpdated);
        _chats.ChatAddedEvent.AddListener(OnChatAdded);
        _chats.ChatMemberUpdatedEvent.AddListener(OnChatMemberUpdated);
        HideMessages();
        Reload();
    }

    protected override void OnClose()
    {
        _messagesView.Hide();
        (PendingFriend, SelectedChat, _lastSenderId) = (null, null, null);
        _lobbies.IncomingInvitesChangedEvent.RemoveListener(OnIncomingInvitesChanged);
        _chats.MessageFromFriendEvent.RemoveListener(OnMessageFromFriend);
        _chats.ChatUpdatedEvent.RemoveListener(OnChatUpdated);
        _chats.ChatAddedEvent.RemoveListener(OnChatAdded);
        _chats.ChatMemberUpdatedEvent.RemoveListener(OnChatMemberUpdated);
    }

    public void SetPendingFriend(string friendId) => PendingFriend = _friends.GetFriend(friendId) ?? PendingFriend;

    public bool IsFriendChatSelected(string friendId) => SelectedChat?.Friend.Id == friendId;

    public void CloseFriendChat(string friendId)
    {
        if (!IsFriendChatSelected(friendId))
            return;
        SelectedChat = null;
        Reload();
        (SelectedChat, _opensPending) = (null, false);
        HideMessages();
    }

    /// <summary>Updates the list and keeps the selection. If nothing is selected, it selects <see cref="PendingFriend"/>.</summary>
    public void Reload()
    {
        var chats = GetChats();
        var index = SelectedChat == null ? -1 : chats.IndexOf(SelectedChat);
        if (index < 0)
            HideMessages();
        _chatScrollView.SetItems([.. chats]);
        // Take the new entry, because it may contain a new invitation.
        SelectedChat = index < 0 ? null : chats[index];
        if (index < 0 && PendingFriend != null && _opensPending)
            index = 0;
        if (index < 0)
            _chatScrollView.ClearSelection();
        else
            _chatScrollView.SetSelectedRowIndex(index);
    }

    private List<ChatEntry> GetChats()
    {
        var entries = new List<ChatEntry>();
        if (PendingFriend != null)
            entries.Add(MakeEntry(GetOrCreateChat(PendingFriend)));
        entries.AddRange(_lobbies.LobbyInvitesIncoming.Select(invite => new ChatEntry(GetOrCreateChat(invite.Friend), invite)));
        entries.AddRange(_chats.GetChats().Where(chat => !chat.IsGroup).Select(MakeEntry));
        return [.. entries.Distinct()];
    }

    private ChatEntry MakeEntry(ZenkChat chat) => new(chat, _lobbies.GetLobbyInvite(chat.Friend.Id));

    /// <summary>
    /// Returns the conversation with a friend. If there is none, the new one exists only in this list until a message is sent.
    /// </summary>
    private ZenkChat GetOrCreateChat(ZenkFriend friend) =>
        _chats.GetFriendChat(friend.Id) ?? new ZenkChat(friend, "", TimeUtils.GetUnixTimeMilliseconds(), 0);

    private void SelectChat(ChatEntry chat)
    {
        if (chat.Equals(SelectedChat))
            return;
        SelectedChat = chat;
        ShowSelectedChat();
    }

    private void ShowSelectedChat()
    {
        if (SelectedChat is not { } chat)
            return;
        _messagesView.SendHandler = text => SendMessage(chat.Friend.Id, text);
        _emptyMessagesView.Hide();
        _messagesView.Show(chat);
        if (_writesNext)
            _messagesView.BeginWriting();
        _writesNext = false;
        MarkAsRead();
    }

    /// <summary>Marks the messages of the selected conversation as read, unless another page covers them.</summary>
    public void MarkAsRead()
    {
        if (SelectedChat is { UnreadCount: > 0 } chat && ChatController.Instance is { IsVisible: true })
            _ = _chats.ReadFriendMsgs(chat.Friend.Id);
    }

    private void HideMessages()
    {
        _emptyMessagesView.Show();
        _messagesView.Hide();
    }

    private void OnFriendPicked(ZenkFriend? friend)
    {
        if (friend == null)
            return;
        PendingFriend = friend;
        ShowPendingFriend();
    }

    /// <summary>Opens the conversation with <see cref="PendingFriend"/>.</summary>
    public void ShowPendingFriend()
    {
        SelectedChat = null;
        Reload();
    }

    public async void Load(Paging paging, Action<ZenkChatMessage[]> success, Action<Exception> failed)
    {
        try
        {
            success(await _chats.GetFriendMsgs(_messagesView.CurrentChat!.Friend.Id, paging.Offset, paging.Limit));
        }
        catch (Exception failure)
        {
            failed(failure);
        }
    }

    /// <summary>Sends a message. The player may open another conversation before it has been sent.</summary>
    private async Task SendMessage(string friendId, string text)
    {
        try
        {
            var message = await _chats.SendFriendMsg(friendId, text);
            if (!IsOpened)
                return;
            MoveUp(friendId);
            if (IsFriendChatSelected(friendId))
                _messagesView.AppendMessage(message);
        }
        catch (BlockedPlayerRpcException)
        {
            if (IsFriendChatSelected(friendId))
                _messagesView.ShowBlocked();
        }
    }

    private void MoveUp(string friendId)
    {
        if (_lastSenderId != friendId)
            Reload();
        _lastSenderId = friendId;
    }

    private void OnMessageFromFriend(IncomingChatMsgEventArgs e)
    {
        var sender = e.ChatMessage.Sender!.Id;
        MoveUp(sender);
        if (!IsFriendChatSelected(sender))
            return;
        _messagesView.AppendMessage(e.ChatMessage);
        MarkAsRead();
    }

    private void OnChatUpdated(ChatEventArgs e) => Refresh(e.ZenkChat);

    private void OnChatMemberUpdated(ChatEventArgs e)
    {
        if (Refresh(e.ZenkChat))
            ShowSelectedChat();
    }

    private void OnChatAdded(ChatEventArgs e) => Reload();

    private void OnUnreadChatsCountChanged(UnreadChatsCountChangedEventArgs _) => RaiseNotificationCountChanged();

    /// <summary>Updates a conversation in the list. Returns true if it is the selected one.</summary>
    private bool Refresh(ZenkChat chat)
    {
        var entry = MakeEntry(chat);
        var isSelected = entry.Equals(SelectedChat);
        if (isSelected)
            SelectedChat = entry;
        _chatScrollView.UpdateView(entry);
        return isSelected;
    }

    private void OnIncomingInvitesChanged()
    {
        Reload();
        ShowSelectedChat();
    }

    private async void AcceptInvite()
    {
        if (SelectedChat?.Invite is not { } invite)
            return;
        await LobbyActions.JoinLobby(invite.LobbyId);
        LeaveForLobby();
    }

    private async void RefuseInvite()
    {
        if (SelectedChat?.Invite is not { } invite)
            return;
        await LobbyActions.RefuseInvitation(invite.LobbyId);
        if (this == null)
            return;
        if (SelectedChat != null)
            _messagesView.SetInvitePanelVisible(false);
        else
            _messagesView.Hide();
    }

    public void OnActionCompleted(FriendActionKind kind, ZenkFriend friend)
    {
        switch (kind)
        {
            // If the deletion has failed, the conversation still exists.
            case FriendActionKind.DeleteMessages when _chats.GetFriendChat(friend.Id) == null:
                if (PendingFriend?.Id == friend.Id)
                    PendingFriend = null;
                if (IsFriendChatSelected(friend.Id))
                    SelectedChat = null;
                Reload();
                break;
            case FriendActionKind.JoinGameOrLobby or FriendActionKind.InviteFriendToLobby:
                LeaveForLobby();
                break;
        }
    }

    /// <summary>Closes the chat after the player has joined a party, because the party has its own page.</summary>
    private void LeaveForLobby()
    {
        if (_lobbies.IsInLobby() && ChatController.Instance is { IsOpened: true } chat)
            chat.Close();
    }
}
