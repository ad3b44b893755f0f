/*
 * Keeps the list of conversations, the selected one and its messages in step with the chat and
 * lobby services. Reload builds the list from the pending friend, the incoming invitations and the
 * stored chats, then finds the selection again. Picking a row leads through SelectChat to
 * ShowSelectedChat, which fills the message view and marks the chat as read. Service events and
 * finished requests come back at any time, so the handlers compare friend ids with SelectedChat
 * before they touch the open messages.
 */
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Friends.Actions;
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
/// The player's conversations, and the one that they read. First stands whom they have just chosen to write to, then friends who invite
/// them into a party, then all others, the latest first.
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

    /// <summary>Whose conversation moved up last: more of it changes the order no further.</summary>
    private string? _lastSenderId;

    /// <summary>The player wants to write to somebody whose conversation is not open yet.</summary>
    private bool _writesNext;

    /// <summary>Whom the player has chosen to write to. Stays first until the tab closes.</summary>
    public ZenkFriend? PendingFriend
    {
        get;
        set
        {
            field = value;
            // Choosing somebody arms this once: ShowSelectedChat begins the writing and resets it.
            // Clearing the choice disarms it as well.
            _writesNext = value != null;
        }
    }

    public ChatEntry? SelectedChat { get; private set; }

    /// <summary>
    /// Unread chats plus incoming invitations: two unread chats and one invitation give 3. Without
    /// a chat service it is 0.
    /// </summary>
    public override int NotificationCount =>
        ZenkChatService.Instance is { } chats ? chats.GetUnreaChatsCount() + ZenkLobbyService.Instance!.LobbyInvitesIncoming.Count : 0;

    // ---- life ----

    protected override void OnInitialize()
    {
        base.OnInitialize();
        (_friends, _chats, _lobbies) = (ZenkFriendsService.Instance!, ZenkChatService.Instance!, ZenkLobbyService.Instance!);
        _chatScrollView.ItemSelected = SelectChat;
        _messagesView.Init(this, PageSize);
        _messagesView.SetFriendActionListener(this);
        _messagesView.LobbyInvitePanel.AcceptHandler = AcceptInvite;
        _messagesView.LobbyInvitePanel.RejectHandler = RefuseInvite;
        // These two listeners live until Deinitialize, so the count stays right while the tab is
        // closed. Those that change the list are added in OnOpen and removed in OnClose.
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
        // Nothing is selected at this point, since OnClose cleared it. A friend who was set as
        // pending before the opening is picked up by Reload.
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

    // ---- the list ----

    public void SetPendingFriend(string friendId) => PendingFriend = _friends.GetFriend(friendId) ?? PendingFriend;

    public bool IsFriendChatSelected(string friendId) => SelectedChat?.Friend.Id == friendId;

    public void CloseFriendChat(string friendId)
    {
        if (!IsFriendChatSelected(friendId))
            return;
        // Cleared before Reload, which would otherwise find the conversation in the new list and
        // select it again.
        SelectedChat = null;
        Reload();
        HideMessages();
    }

    /// <summary>Builds the list anew and keeps the selection, or selects the friend who was just chosen.</summary>
    public void Reload()
    {
        var chats = GetChats();
        // The search relies on the equality of ChatEntry, not on the same instance, because
        // GetChats makes new entries each time.
        var index = SelectedChat == null ? -1 : chats.IndexOf(SelectedChat);
        if (index < 0)
            HideMessages();
        _chatScrollView.SetItems([.. chats]);
        // The new entry knows of invitations that the old one did not.
        SelectedChat = index < 0 ? null : chats[index];
        // GetChats puts the pending friend first, so row 0 is theirs. This applies only if no
        // selection survived: a selected chat now at row 3 keeps row 3, even with somebody
        // pending.
        if (index < 0 && PendingFriend != null)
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
        // Distinct keeps the first of equal entries, and so the highest place. With A pending,
        // invitations from A and B, and chats with B, C and A, the list is A, B, C.
        return [.. entries.Distinct()];
    }

    /// <summary>
    /// Looks up the invitation for every chat, because the pending friend's entry comes before the
    /// one made from their invitation, which Distinct then drops. Without the lookup the invitation
    /// would be lost with it.
    /// </summary>
    private ChatEntry MakeEntry(ZenkChat chat) =>
        new(chat, _lobbies.LobbyInvitesIncoming.Find(invite => invite.Friend.Id == chat.Friend.Id));

    /// <summary>A conversation without messages exists only in this list.</summary>
    private ZenkChat GetOrCreateChat(ZenkFriend friend) =>
        _chats.GetFriendChat(friend.Id) ?? new ZenkChat(friend, "", TimeUtils.GetUnixTimeMilliseconds(), 0);

    private void SelectChat(ChatEntry chat)
    {
        // Selecting the open conversation again, as Reload does with its row, must not load it
        // anew.
        if (chat.Equals(SelectedChat))
            return;
        SelectedChat = chat;
        ShowSelectedChat();
    }

    private void ShowSelectedChat()
    {
        if (SelectedChat is not { } chat)
            return;
        // The handler holds on to this friend's id, so a text goes to the conversation for which
        // it was set, whatever is selected later.
        _messagesView.SendHandler = text => SendMessage(chat.Friend.Id, text);
        _emptyMessagesView.Hide();
        _messagesView.Show(chat);
        if (_writesNext)
            _messagesView.BeginWriting();
        _writesNext = false;
        if (chat.UnreadCount > 0)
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

    /// <summary>Turns from the conversation that is open to that friend's.</summary>
    public void ShowPendingFriend()
    {
        // With a selection left, Reload would keep it and never come to the pending friend.
        SelectedChat = null;
        Reload();
    }

    // ---- messages ----

    public async void Load(Paging paging, Action<ZenkChatMessage[]> success, Action<Exception> failed)
    {
        // The caller cannot await an async void method or catch its exceptions, so each failure
        // goes to the callback, including one thrown by success itself.
        try
        {
            success(await _chats.GetFriendMsgs(_messagesView.CurrentChat!.Friend.Id, paging.Offset, paging.Limit));
        }
        catch (Exception failure)
        {
            failed(failure);
        }
    }

    /// <summary>The player may have turned to another conversation before the answer comes.</summary>
    private async void SendMessage(string friendId, string text)
    {
        try
        {
            var message = await _chats.SendFriendMsg(friendId, text);
            // If the tab was closed during the request, there is nothing to update; the next
            // opening builds the list anew.
            if (!IsOpened)
                return;
            MoveUp(friendId);
            if (IsFriendChatSelected(friendId))
                _messagesView.AppendMessage(message);
        }
        catch (BlockedPlayerRpcException)
        {
            // After closing or turning to another chat this check fails, and the block is not
            // shown in the wrong conversation.
            if (IsFriendChatSelected(friendId))
                _messagesView.ShowBlocked();
        }
        catch (Exception failure)
        {
            Dialogs.Message(Texts.Get("Common/Error"), RpcErrorText.GetMessage(failure));
        }
    }

    private void MoveUp(string friendId)
    {
        // Messages with A, A and then B reload the list for the first and the third only. The
        // second finds A already moved up.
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
        // The message appears in the open conversation, so it is marked as read at once.
        _ = _chats.ReadFriendMsgs(sender);
    }

    private void OnChatUpdated(ChatEventArgs e) => Refresh(e.ZenkChat);

    private void OnChatMemberUpdated(ChatEventArgs e)
    {
        // Redraws the messages too, but only if the changed member belongs to the selected
        // conversation.
        if (Refresh(e.ZenkChat))
            ShowSelectedChat();
    }

    private void OnChatAdded(ChatEventArgs e) => Reload();

    private void OnUnreadChatsCountChanged(UnreadChatsCountChangedEventArgs _) => RaiseNotificationCountChanged();

    /// <returns>Whether it is the selected one.</returns>
    private bool Refresh(ZenkChat chat)
    {
        var entry = MakeEntry(chat);
        var isSelected = entry.Equals(SelectedChat);
        if (isSelected)
            SelectedChat = entry;
        // Updates one row in place; the order changes only in Reload.
        _chatScrollView.UpdateView(entry);
        return isSelected;
    }

    // ---- invitations and other deeds ----

    private void OnIncomingInvitesChanged()
    {
        Reload();
        // Needed after Reload, because SelectChat ignores an entry equal to the selected one and
        // the message view would not learn of the new or withdrawn invitation.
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
        // The list may have been rebuilt during the request. A friend without messages may have
        // been listed only for the invitation; then the entry is gone, Reload has cleared the
        // selection, and the whole view is hidden instead of just the panel.
        if (SelectedChat != null)
            _messagesView.SetInvitePanelVisible(false);
        else
            _messagesView.Hide();
    }

    public void OnActionCompleted(FriendActionKind kind, ZenkFriend friend)
    {
        switch (kind)
        {
            // After a failure the conversation is still there.
            case FriendActionKind.DeleteMessages when _chats.GetFriendChat(friend.Id) == null:
                // A friend left pending would get a new empty conversation from GetChats, and the
                // deleted one would seem to be back.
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

    /// <summary>The party is shown on a page of its own.</summary>
    private void LeaveForLobby()
    {
        // Asks the service whether there is a party, so after a join or an invitation that led to
        // none the chat stays open.
        if (_lobbies.IsInLobby() && ChatController.Instance is { IsOpened: true } chat)
            chat.Close();
    }
}
