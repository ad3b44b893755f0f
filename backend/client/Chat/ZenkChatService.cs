/*
 * Keeps the private conversations in memory and in step with the backend. Load fills the
 * dictionary and the unread counter. After that, the methods called by the player change the
 * backend first and then the local state, while the two nested listeners apply what the backend
 * reports. Both ways raise the events with the same ZenkChat objects that GetChats returns, so a
 * listener sees the current state and not a copy.
 */
using System.Collections.Concurrent;
using Korvanth.Base;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Chat.Events;
using Korvanth.Zenk.Chat.Mappers;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Chat;

/// <summary>The player's private conversations and the number of unread ones. Messages are loaded page by page.</summary>
public sealed class ZenkChatService : ZenkService<ZenkChatService>
{
    public readonly ZenkEvent<IncomingChatMsgEventArgs> MessageFromFriendEvent = new();
    public readonly ZenkEvent<ChatEventArgs> ChatUpdatedEvent = new();

    /// <summary>The other player's name, avatar, online state or relationship has changed.</summary>
    public readonly ZenkEvent<ChatEventArgs> ChatMemberUpdatedEvent = new();
    public readonly ZenkEvent<UnreadChatsCountChangedEventArgs> UnreadChatsCountChangedEvent = new();
    public readonly ZenkEvent<ChatEventArgs> ChatAddedEvent = new();

    private readonly ChatRemoteService _chatRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly FriendsRemoteService _friendsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly FriendsEventListener _remoteFriendsEventListener;
    private readonly MessagesEventListener _remoteMessagesEventListener;

    // By the id of the other player or the group.
    private readonly ConcurrentDictionary<string, ZenkChat> _chats = new();
    /// <summary>
    /// Counts conversations with unread messages, not the messages themselves. After Load it
    /// changes only through ChangeUnreadChats, which also informs the listeners.
    /// </summary>
    private int _unreadChats;

    /// <summary>
    /// Needs an existing ZenkFriendsService, whose event is the source of relationship changes.
    /// </summary>
    public ZenkChatService()
    {
        _remoteFriendsEventListener = new FriendsEventListener(this);
        _remoteMessagesEventListener = new MessagesEventListener(this);
        ZenkFriendsService.Instance!.RelationshipChangedEvent.AddListener(e =>
            UpdateMember(e.PlayerId, friend => friend.Relationship = e.Relationship)
        );
    }

    public override void Load()
    {
        _unreadChats = _chatRemoteService.GetUnreadChatUsersCount(default);
        var chats = _chatRemoteService.GetChatUsers(default);
        // Comes after the request for the conversations, so the old ones remain if that request
        // throws.
        _chats.Clear();
        // Groups are stored under their own id, other conversations under the id of the friend. If
        // a key appears twice, the first entry stays.
        foreach (var chat in ChatMapper.Instance.ToReadableList(chats))
            _chats.TryAdd(chat.Group?.Id ?? chat.Friend.Id, chat);
    }

    protected override object[] Listeners => [_remoteFriendsEventListener, _remoteMessagesEventListener];

    public int GetUnreaChatsCount() => _unreadChats;

    public ZenkChat? GetFriendChat(string friendId) => _chats.GetValueOrDefault(friendId);

    /// <summary>Sorted by time, the latest first.</summary>
    public List<ZenkChat> GetChats() => [.. _chats.Values.OrderByDescending(chat => chat.Timestamp)];

    /// <summary>Returns the messages of a conversation, the latest first.</summary>
    public Task<ZenkChatMessage[]> GetFriendMsgs(string friendId, int offset, int length)
    {
        // Thrown directly to the caller, not through the task. The other methods with a friend id
        // do the same.
        ArgumentNullException.ThrowIfNull(friendId);
        return ZenkApi.Async(() =>
        {
            // Offset and length select the page. An offset of 20 with a length of 10 asks for 10
            // messages after skipping 20.
            var slice = OffsetMapper.Instance.ToProto(new ZenkOffset(offset, length));
            return Array.ConvertAll(_chatRemoteService.GetFriendMsgs(friendId, slice, default), WithSender);
        });
    }

    public Task<ZenkChatMessage> SendFriendMsg(string friendId, string msg)
    {
        ArgumentNullException.ThrowIfNull(friendId);
        ArgumentNullException.ThrowIfNull(msg);
        return ZenkApi.Async(() =>
        {
            // If this throws, the conversation remains unchanged and no event is raised.
            _chatRemoteService.SendFriendMsg(friendId, msg, default);
            // This is the local clock. It moves the conversation in the order of GetChats without
            // another request to the backend.
            var now = AppScope.Current.Clock.GetUtcNow().ToUnixTimeMilliseconds();
            if (GetFriendChat(friendId) is { } chat)
            {
                (chat.Message, chat.Timestamp) = (msg, now);
                ChatUpdatedEvent.Invoke(new ChatEventArgs(chat));
            }
            else
                Add(new ZenkChat(FetchFriend(friendId), msg, now, 0));
            // Sender stays null because the local player wrote the message.
            return new ZenkChatMessage { Message = msg, Timestamp = now };
        });
    }

    public Task ReadFriendMsgs(string friendId)
    {
        ArgumentNullException.ThrowIfNull(friendId);
        return ZenkApi.Async(() =>
        {
            // Without a local conversation nothing is marked as read, and the backend is not
            // called.
            if (GetFriendChat(friendId) is not { } chat)
                return;
            _chatRemoteService.ReadFriendMsgs(friendId, default);
            // Must be checked before the count is set to zero below. A conversation with 5 unread
            // messages lowers the counter by 1, one with none leaves it alone.
            if (chat.UnreadMsgsCount > 0)
                ChangeUnreadChats(-1);
            chat.UnreadMsgsCount = 0;
            ChatUpdatedEvent.Invoke(new ChatEventArgs(chat));
        });
    }

    /// <summary>Deletes the conversation for the local player only.</summary>
    public Task DeleteFriendMsgs(string friendId)
    {
        ArgumentNullException.ThrowIfNull(friendId);
        return ZenkApi.Async(() =>
        {
            _chatRemoteService.DeleteFriendMsgs(friendId, default);
            // TryRemove succeeds for one caller only, so two deletions at the same time lower the
            // counter once.
            if (_chats.TryRemove(friendId, out var chat) && chat.UnreadMsgsCount > 0)
                ChangeUnreadChats(-1);
        });
    }

    /// <summary>
    /// Received messages share the ZenkFriend of the conversation, so a later change of name or
    /// status is visible in them too. The local player must be loaded, because the ids are
    /// compared.
    /// </summary>
    private ZenkChatMessage WithSender(UserMessage message) =>
        ChatMessageMapper.Instance.ToOriginal(
            message,
            message.SenderId == ZenkPlayerService.Instance!.Player!.Id ? null : _chats[message.SenderId].Friend
        );

    /// <summary>
    /// Blocks until the backend has answered. It is needed only when a conversation starts with
    /// someone who has none yet.
    /// </summary>
    private ZenkFriend FetchFriend(string id) => FriendMapper.Instance.ToOriginal(_friendsRemoteService.GetPlayerFriend(id, default));

    /// <summary>
    /// Uses the friend's id as the key, so it is meant for conversations with one player and not
    /// for groups.
    /// </summary>
    private void Add(ZenkChat chat)
    {
        _chats.TryAdd(chat.Friend.Id, chat);
        ChatAddedEvent.Invoke(new ChatEventArgs(chat));
    }

    /// <summary>
    /// Changes the player in place and then informs the listeners. Players without a conversation
    /// are ignored, as there is nothing to update.
    /// </summary>
    private void UpdateMember(string playerId, Action<ZenkFriend> change)
    {
        if (GetFriendChat(playerId) is not { } chat)
            return;
        change(chat.Friend);
        ChatMemberUpdatedEvent.Invoke(new ChatEventArgs(chat));
    }

    /// <summary>
    /// Interlocked.Add returns the new total, so the event reports the result of exactly this
    /// change even when threads overlap.
    /// </summary>
    private void ChangeUnreadChats(int by) =>
        UnreadChatsCountChangedEvent.Invoke(new UnreadChatsCountChangedEventArgs(Interlocked.Add(ref _unreadChats, by)));

    private sealed class MessagesEventListener(ZenkChatService service) : IMessagesRemoteEventListener
    {
        public void OnMsgFromFriend(UserMessage userMessage)
        {
            if (service.GetFriendChat(userMessage.SenderId) is { } chat)
            {
                // Only the first unread message makes a conversation unread. If the counter is 3,
                // a message in a read conversation makes it 4, and a second one there leaves it at
                // 4.
                if (chat.UnreadMsgsCount == 0)
                    service.ChangeUnreadChats(+1);
                (chat.Message, chat.Timestamp) = (userMessage.Message, userMessage.Timestamp);
                chat.UnreadMsgsCount++;
                service.ChatUpdatedEvent.Invoke(new ChatEventArgs(chat));
            }
            else
            {
                // The sender is fetched before anything is changed, so a failed request leaves the
                // counter and the conversations as they were.
                chat = new ZenkChat(service.FetchFriend(userMessage.SenderId), userMessage.Message, userMessage.Timestamp, 1);
                service.ChangeUnreadChats(+1);
                service.Add(chat);
            }
            var message = ChatMessageMapper.Instance.ToOriginal(userMessage, chat.Friend);
            // Raised last, so listeners already find the conversation and its new unread count.
            service.MessageFromFriendEvent.Invoke(new IncomingChatMsgEventArgs(message));
        }
    }

    /// <summary>Updates the players of existing conversations. The friends service reports changed relationships.</summary>
    private sealed class FriendsEventListener(ZenkChatService service) : IFriendsRemoteEventListener
    {
        public void OnPlayerAttributesChanged(OnPlayerAttributesChanged arg) { }

        public void OnNewFriendshipRequest(PlayerFriend friend) { }

        public void OnFriendAdded(PlayerFriend friend) { }

        /// <summary>
        /// Only the new id is known here. The avatar has no data until ZenkAvatarService loads it,
        /// and an empty id removes the avatar.
        /// </summary>
        public void OnFriendAvatarChanged(string friendId, string avatarId) =>
            service.UpdateMember(friendId, friend => friend.Avatar = ZenkAvatar.Create(avatarId, null));

        /// <summary>
        /// The conversation remains when the friendship ends.
        /// </summary>
        public void OnFriendRemoved(string friendId) { }

        public void OnRevokeFriendshipRequest(string friendId) { }

        public void OnFriendNameChanged(string friendId, string newName) => service.UpdateMember(friendId, friend => friend.Name = newName);

        public void OnPlayerStatusChanged(string friendId, Protobuf.PlayerStatus newStatus) =>
            service.UpdateMember(friendId, friend => friend.PlayerStatus = PlayerStatusMapper.Instance.ToOriginal(newStatus));
    }
}
