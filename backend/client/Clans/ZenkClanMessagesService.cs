/*
 * Loads pages of the clan's chat and log, sends chat messages and keeps both unread counts. Load
 * fetches the counts from the backend; after that the two nested listeners raise them as events
 * arrive, and the Read methods set them back to zero. Messages come from the backend with player
 * ids, which are resolved through ZenkClanService for current members and through a ChatPlayers
 * cache for others. The counts are shared by the listeners and the asynchronous calls, so
 * increments go through Interlocked.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Clans.Mappers;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Clans;

/// <summary>The chat and the log of the player's clan, with the number of unread messages of both.</summary>
public sealed class ZenkClanMessagesService : ZenkService<ZenkClanMessagesService>
{
    public readonly ZenkEvent<ImcomingClanMessageEventArgs> OnIncomingClanChatMessageEvent = new();
    public readonly ZenkEvent<LogMessagesCountChangedArgs> OnLogMessagesCountChangedEvent = new();
    /// <summary>
    /// Raised here after joining a clan, when the count is loaded anew. A single new message raises
    /// OnIncomingClanChatMessageEvent instead.
    /// </summary>
    public readonly ZenkEvent<ClanChatMessagesCountChangedArgs> OnClanChatMessagesCountChangedEvent = new();

    private readonly ClanMessagesRemoteService _clanMessagesRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    /// <summary>
    /// Taken once at construction, so ZenkClanService has to be created before this service.
    /// </summary>
    private readonly ZenkClanService _clanService = ZenkClanService.Instance!;
    /// <summary>
    /// Used for senders who are no longer members. The log has a cache of its own, but both load
    /// players through the same remote service.
    /// </summary>
    private readonly ChatPlayers _cachedChatPlayers;
    private readonly ChatPlayers _cachedLogPlayers;
    private readonly ClanChatRemoteEventListener _messagesRemoteEventListener;
    private readonly ClansRemoteEventListener _clansRemoteEventListener;
    private int _unreadChatMessagesCount;
    private int _unreadLogMessagesCount;

    public ZenkClanMessagesService()
    {
        var friends = new FriendsRemoteService(ZenkPlayerApi.Instance.ClientService);
        _cachedChatPlayers = new ChatPlayers(friends);
        _cachedLogPlayers = new ChatPlayers(friends);
        _messagesRemoteEventListener = new ClanChatRemoteEventListener(this);
        _clansRemoteEventListener = new ClansRemoteEventListener(this);
    }

    public uint MaxPlayersInCacheCount => ChatPlayers.MaxCount;

    /// <summary>
    /// Also called when the player joins a clan, because the counts then belong to a different chat
    /// and log.
    /// </summary>
    public override void Load()
    {
        _unreadChatMessagesCount = _clanMessagesRemoteService.GetUnreadChatMessagesCount(default);
        _unreadLogMessagesCount = _clanMessagesRemoteService.GetUnreadLogMessagesCount(default);
    }

    /// <summary>
    /// Clears the players but not the counts, so OnLeftFromClan has to reset those itself.
    /// </summary>
    public override void Unload()
    {
        _cachedChatPlayers.Clear();
        _cachedLogPlayers.Clear();
    }

    protected override object[] Listeners => [_messagesRemoteEventListener, _clansRemoteEventListener];

    public int GetUnreadChatMessagesCount() => _unreadChatMessagesCount;

    public int GetUnreadLogMessagesCount() => _unreadLogMessagesCount;

    /// <param name="from">The number of the page.</param>
    public Task<ZenkClanChatMessage[]> GetClanChatMessages(int from, int count) =>
        ZenkApi.Async(() =>
        {
            var page = _clanMessagesRemoteService.GetClanChatMessages(from, count, default);
            var messages = ClanChatMessagesMapper.Instance.ToOriginalArray(page);
            foreach (var message in messages)
            {
                // The member list comes first, so the message shares the member's Friend object
                // and shows later changes of name or status. The cache is asked only if the sender
                // is not a member, and ClanMember then stays null.
                message.ClanMember = FindMember(message.SenderId);
                message.Sender = message.ClanMember?.Friend ?? _cachedChatPlayers.Get(message.SenderId, message.Timestamp);
            }
            return messages;
        });

    /// <param name="from">The number of entries to skip. This differs from the chat.</param>
    public Task<ZenkClanLogMessage[]> GetClanLogMessages(int from, int count) =>
        ZenkApi.Async(() =>
        {
            var page = _clanMessagesRemoteService.GetClanLogMessages(from, count, default);
            var messages = ZenkClanLogMessageMapper.Instance.ToOriginalArray(page);
            // An entry can name two players, such as the one who kicks and the one who is kicked.
            // Each is resolved on its own, so one may be a member and the other not.
            foreach (var message in messages)
            {
                (message.PrimaryMember, message.PrimaryFriend) = FindLogPlayer(message.PrimaryMemberId, message.Timestamp);
                (message.SecondaryMember, message.SecondaryFriend) = FindLogPlayer(message.SecondaryMemberId, message.Timestamp);
            }
            return messages;
        });

    /// <summary>
    /// The message is not added locally. It comes back through OnIncomingClanChatMessage like the
    /// messages of other members.
    /// </summary>
    public Task SendMessageAsync(string message) => ZenkApi.Async(() => _clanMessagesRemoteService.SendClanChatMessage(message, default));

    public Task ReadChatMessagesAsync() =>
        ZenkApi.Async(() =>
        {
            // Reset before the call: a message that arrives while the call is running is then
            // counted from zero, whereas a reset afterwards would erase it.
            _unreadChatMessagesCount = 0;
            _clanMessagesRemoteService.ReadClanChatMessages(default);
        });

    public Task ReadLogMessagesAsync() =>
        ZenkApi.Async(() =>
        {
            // Reset first for the same reason as the chat count.
            _unreadLogMessagesCount = 0;
            _clanMessagesRemoteService.ReadClanLogMessages(default);
        });

    /// <summary>
    /// Gives null if there is no member list or the id is not in it. Contains is asked first
    /// because GetById throws for an unknown id.
    /// </summary>
    private ZenkClanMember? FindMember(string id) =>
        _clanService.GetClanMembers() is { } members && members.Contains(id) ? members.GetById(id) : null;

    /// <summary>
    /// At most one of the two results is set: the member for someone still in the clan, otherwise
    /// the friend from the log's cache. An entry without this player gives two nulls and causes no
    /// lookup.
    /// </summary>
    private (ZenkClanMember?, ZenkFriend?) FindLogPlayer(string? id, long timestamp)
    {
        if (id == null)
            return (null, null);
        return FindMember(id) is { } member ? (member, null) : (null, _cachedLogPlayers.Get(id, timestamp));
    }

    private void CountLogMessages(int count)
    {
        // The count changes before the event is raised, because the event's arguments carry no
        // number and subscribers have to read it from GetUnreadLogMessagesCount.
        Interlocked.Add(ref _unreadLogMessagesCount, count);
        OnLogMessagesCountChangedEvent.Invoke(new LogMessagesCountChangedArgs());
    }

    private sealed class ClanChatRemoteEventListener(ZenkClanMessagesService service) : IClanMessagesRemoteEventListener
    {
        public void OnIncomingClanChatMessage(ClanUserMessage clanUserMessage)
        {
            var message = ClanChatMessagesMapper.Instance.ToOriginal(clanUserMessage);
            // The sender is looked up among the members only, without the cache that the pages
            // fall back on.
            var member = service._clanService.GetClanMember(message.SenderId);
            // Every member receives the message, but for its sender it does not count as unread.
            if (!member.Friend.IsLocal())
                Interlocked.Increment(ref service._unreadChatMessagesCount);
            (message.ClanMember, message.Sender) = (member, member.Friend);
            // Raised last, so subscribers get a message with its sender filled in and an unread
            // count that already includes it.
            service.OnIncomingClanChatMessageEvent.Invoke(new ImcomingClanMessageEventArgs(message));
        }
    }

    /// <summary>Counts the changes of the clan that its log contains.</summary>
    private sealed class ClansRemoteEventListener(ZenkClanMessagesService service) : IClansRemoteEventListener
    {
        public void OnKickedEvent(OnKickedEvent onKickedEvent) => service.CountLogMessages(1);

        public void OnClanDescriptionChanged(string description) => service.CountLogMessages(1);

        public void OnClanTagAndNameChanged(OnClanTagAndNameChanged clanTagAndNameChanged) => service.CountLogMessages(1);

        // One entry for the new leader, and one for the role of the old one.
        public void OnAssignedLeaderRoleEvent(OnAssignedLeaderRoleEvent onAssignedLeaderRoleEvent) => service.CountLogMessages(2);

        public void OnClanMembersCountIncreased(OnClanMaxMembersCountIncreased onClanMaxMembersCountIncreased) =>
            service.CountLogMessages(1);

        public void OnAssignedRoleEvent(OnAssignedRoleEvent onAssignedRoleEvent) => service.CountLogMessages(1);

        public void OnClanTypeChanged(OnClanTypeChanged onClanTypeChanged) => service.CountLogMessages(1);

        public void OnKickedMember(OnKickedMemberEvent onKickedMemberEvent) => service.CountLogMessages(1);

        public void OnClanAvatarChanged(string avatarId, byte[] avatar) => service.CountLogMessages(1);

        public void OnLeftFromClan(OnLeftFromClan onLeftFromClan)
        {
            // The event comes for the player's own leaving as well as for that of others. Another
            // member's leaving is one more log entry, while after the player's own the chat and
            // log no longer concern them.
            if (onLeftFromClan.MemberId != ZenkPlayerService.Instance!.Player!.Id)
            {
                Interlocked.Increment(ref service._unreadLogMessagesCount);
                return;
            }
            // Unload drops the cached players; the counts need their own reset because it leaves
            // them alone.
            service.Unload();
            (service._unreadChatMessagesCount, service._unreadLogMessagesCount) = (0, 0);
        }

        public void OnJoinedToClan(OnJoinedToClanEvent onJoinedToClanEvent)
        {
            // Load has to come before the events, so that subscribers read the new clan's numbers.
            service.Load();
            service.OnLogMessagesCountChangedEvent.Invoke(new LogMessagesCountChangedArgs());
            service.OnClanChatMessagesCountChangedEvent.Invoke(new ClanChatMessagesCountChangedArgs());
        }

        /// <summary>The member who has accepted the new one already knows.</summary>
        public void OnMemberJoinedToClan(OnMemberJoinedToClanEvent onMemberJoinedToClanEvent)
        {
            var e = onMemberJoinedToClanEvent;
            // Not counted only if a join request was accepted and the local player accepted it. If
            // another member accepted it, or the new member came in another way, the count goes up
            // by one.
            if (e.JoinClanType != JoinClanType.ByAcceptJoinRequest || e.JoinRequestAcceptor != ZenkPlayerService.Instance!.Player!.Id)
                service.CountLogMessages(1);
        }

        // Not part of the log.

        public void OnJoinRequestCancelled() { }

        public void OnPlayerNameChanged(string playerId, string name) { }

        public void OnJoinRequestTaken(OnJoinRequestTakenEvent onJoinRequestTakenEvent) { }

        public void OnClanMemberDeclinedRequest() { }

        public void OnInvitedToClanEvent(OnInvitedToClanEvent onInvitedToClanEvent) { }

        public void OnInviteRequestDeclined() { }

        public void OnPlayerAvatarChanged(string playerId, string avatarId) { }

        public void OnPlayerAttributesChanged(OnPlayerAttributesChanged onPlayerAttributesChanged) { }

        public void OnReadClosedInviteRequest() { }

        public void OnInviteRequestCancelled() { }

        public void OnOnlineStatusChanged(Protobuf.PlayerStatus onlineStatus) { }

        public void OnJoinRequestDeclined() { }
    }
}
