/*
 * Keeps the loaded friends by id and the ids of players with an open request, and passes friend
 * operations on to the backend. Load fills both collections. Afterwards they follow the player's
 * own calls that take a ZenkFriend, which run through Change, and the pushed events, which arrive
 * at FriendsEventListener. Relationship changes from both sides reach Report, which updates the
 * request ids and raises the count and relationship events. Searches and other queries return
 * newly mapped objects and leave the loaded list alone.
 */
using System.Collections.Concurrent;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Friends.Events;
using Korvanth.Zenk.Friends.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;
using StatusMapper = Korvanth.Zenk.Common.EnumMapper<Korvanth.Zenk.Protobuf.RelationshipStatus, Korvanth.Zenk.Friends.RelationshipStatus>;

namespace Korvanth.Zenk.Friends;

/// <summary>The player's friends and friend requests. The list remains after a lost connection until the next load.</summary>
public sealed class ZenkFriendsService : ZenkService<ZenkFriendsService>
{
    public readonly ZenkEvent<NameChangedEventArgs> FriendNameChangedEvent = new();
    public readonly ZenkEvent<PlayerStatusEventArgs> FriendOnlineStatusChangeEvent = new();
    public readonly ZenkEvent<AvatarEventArgs> FriendAvatarChangeEvent = new();

    /// <summary>Also raised after each of the three events above.</summary>
    public readonly ZenkEvent<ZenkFriend> FriendUpdatedEvent = new();
    public readonly ZenkEvent<ZenkFriend> FriendAddedEvent = new();
    public readonly ZenkEvent<ZenkFriend> FriendRemovedEvent = new();
    public readonly ZenkEvent<ZenkFriend> NewFriendshipRequestEvent = new();

    /// <summary>A friend request has been withdrawn. The argument is the sender's id.</summary>
    public readonly ZenkEvent<string> RevokeFriendshipEvent = new();
    public readonly ZenkEvent<FriendshipRequestCountChangedArgs> FriendshipRequestCountChangedEvent = new();
    public readonly ZenkEvent<RelationshipChangedArgs> RelationshipChangedEvent = new();

    /// <summary>
    /// By player id. The listener changes these objects in place, so whoever got one from GetFriend
    /// or GetFriends sees later names, avatars and states.
    /// </summary>
    private readonly ConcurrentDictionary<string, ZenkFriend> _friends = new();
    private readonly FriendsRemoteService _friendsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly FriendsEventListener _remoteEventListener;

    // Also used as the lock of this set.
    private readonly HashSet<string> _friendshipRequestIds = [];

    /// <summary>
    /// Made here because a field initializer can't refer to this.
    /// </summary>
    public ZenkFriendsService() => _remoteEventListener = new FriendsEventListener(this);

    public override void Load()
    {
        // Fetched before the list is cleared, so that a failed request leaves the old friends in
        // place.
        var friends = LoadFriends();
        _friends.Clear();
        foreach (var friend in FriendMapper.Instance.ToReadableList(friends))
            _friends.TryAdd(friend.Id, friend);
    }

    protected override object[] Listeners => [_remoteEventListener];

    /// <summary>Returns a copy in no particular order.</summary>
    public ZenkFriend[] GetFriends() => [.. _friends.Values];

    /// <summary>
    /// Looks only in the loaded list and gives null for anyone else. The listener relies on this to
    /// skip players who aren't friends.
    /// </summary>
    public ZenkFriend? GetFriend(string id) => _friends.GetValueOrDefault(id);

    public int GetFriendshipRequestCount()
    {
        // A HashSet isn't made for concurrent use, so reading the count needs the lock as well.
        lock (_friendshipRequestIds)
            return _friendshipRequestIds.Count;
    }

    /// <summary>Requests the data of any player.</summary>
    public Task<ZenkFriend> GetFriendAsync(string id) =>
        ZenkApi.Async(() => FriendMapper.Instance.ToOriginal(_friendsRemoteService.GetPlayerFriend(id, default)));

    public Task<ZenkFriend[]> GetFriendsByStatus(RelationshipStatus[] relationshipStatuses, int page, int size, CancellationToken token)
    {
        // Checked outside the lambda, so that a null throws directly at the call and no request is
        // started.
        ArgumentNullException.ThrowIfNull(relationshipStatuses);
        return ZenkApi.Async(() =>
            FriendMapper.Instance.ToOriginalArray(
                _friendsRemoteService.GetPlayerFriends(StatusMapper.ToProto(relationshipStatuses), page, size, token)
            )
        );
    }

    public Task<ZenkFriend[]> SearchFriends(string friendIdOrName, int page, int size)
    {
        ArgumentNullException.ThrowIfNull(friendIdOrName);
        return ZenkApi.Async(() =>
            FriendMapper.Instance.ToOriginalArray(_friendsRemoteService.SearchPlayers(friendIdOrName, page, size, default))
        );
    }

    /// <summary>Both players are friends at once if the other one has asked before.</summary>
    public Task<RelationshipStatus> SendFriendRequest(string friendId) =>
        ZenkApi.Async(() => StatusMapper.ToOriginal(_friendsRemoteService.SendFriendRequest(friendId, default)));

    /// <summary>
    /// Unlike the overload that takes an id, this one writes the returned relationship into the
    /// given object and reports it.
    /// </summary>
    public Task SendFriendRequest(ZenkFriend friend) => Change(friend, _friendsRemoteService.SendFriendRequest);

    public Task RevokeFriendRequest(ZenkFriend friend) => Change(friend, _friendsRemoteService.RevokeFriendRequest);

    /// <summary>
    /// Add puts the player on the local list once the backend has answered.
    /// </summary>
    public Task AcceptFriendRequest(ZenkFriend friend) => Change(friend, _friendsRemoteService.AcceptFriendRequest, Add);

    public Task IgnoreFriendRequest(ZenkFriend friend) => Change(friend, _friendsRemoteService.IgnoreFriendRequest);

    /// <summary>
    /// Also works for a player who isn't a friend: Remove then finds nothing and raises no event.
    /// </summary>
    public Task BlockFriend(ZenkFriend friend) => Change(friend, _friendsRemoteService.BlockFriend, Remove);

    public Task UnblockFriend(ZenkFriend friend) => Change(friend, _friendsRemoteService.UnblockFriend);

    public Task RemoveFriend(ZenkFriend friend) => Change(friend, _friendsRemoteService.RemoveFriend, Remove);

    /// <summary>
    /// The shared path of the calls above. If the player accepts a request while three are open,
    /// the relationship is set from the answer, Add lists the friend and raises FriendAddedEvent,
    /// and Report drops the id and announces a count of 2.
    /// </summary>
    private Task Change(
        ZenkFriend friend,
        Func<string, CancellationToken, Protobuf.RelationshipStatus> call,
        Action<ZenkFriend>? afterwards = null
    )
    {
        ArgumentNullException.ThrowIfNull(friend);
        return ZenkApi.Async(() =>
        {
            // The backend comes first. If it throws, the object, the list and the request ids stay
            // as they were, and no event is raised.
            friend.Relationship = StatusMapper.ToOriginal(call(friend.Id, default));
            // Before Report, so that handlers of the relationship event find the list up to date.
            afterwards?.Invoke(friend);
            Report(friend.Id, friend.Relationship);
        });
    }

    /// <summary>
    /// Returns the friends and, on the way, replaces the ids of the open requests. It raises no
    /// events, so the new count has to be read with GetFriendshipRequestCount.
    /// </summary>
    private PlayerFriend[] LoadFriends()
    {
        // Requested before the lock is taken, so that nobody who needs the count waits for the
        // network.
        var requests = _friendsRemoteService.GetPlayerFriendsIds([Protobuf.RelationshipStatus.RequestInitiator], default);
        lock (_friendshipRequestIds)
        {
            _friendshipRequestIds.Clear();
            _friendshipRequestIds.UnionWith(requests);
        }
        // A single page of the largest possible size, which saves a loop over pages.
        return _friendsRemoteService.GetPlayerFriends([Protobuf.RelationshipStatus.Friend], 0, int.MaxValue, default);
    }

    private void Add(ZenkFriend friend)
    {
        // An id that is already listed keeps its object and raises no event.
        if (_friends.TryAdd(friend.Id, friend))
            FriendAddedEvent.Invoke(friend);
    }

    private void Remove(ZenkFriend friend)
    {
        // The event carries the object passed in, which can be another instance than the one taken
        // off the list.
        if (_friends.TryRemove(friend.Id, out _))
            FriendRemovedEvent.Invoke(friend);
    }

    /// <summary>Called after each change, whoever has made it. A player asks for friendship until the relationship changes again.</summary>
    private void Report(string playerId, RelationshipStatus relationship)
    {
        int count;
        bool isChanged;
        lock (_friendshipRequestIds)
        {
            // Add and Remove tell whether the set has really changed. A second request from the
            // same id, or a block of somebody who never asked, gives false and so no count event.
            isChanged =
                relationship == RelationshipStatus.RequestInitiator
                    ? _friendshipRequestIds.Add(playerId)
                    : _friendshipRequestIds.Remove(playerId);
            // Read under the same lock, so that the number belongs to this change.
            count = _friendshipRequestIds.Count;
        }
        // Raised after the lock is released, so that handlers don't hold up other threads.
        if (isChanged)
            FriendshipRequestCountChangedEvent.Invoke(new FriendshipRequestCountChangedArgs(count));
        // Raised even if the count is the same, for example when a friend is blocked.
        RelationshipChangedEvent.Invoke(new RelationshipChangedArgs(playerId, relationship));
    }

    /// <summary>
    /// Takes the events pushed by the backend. Changes of attributes, avatar, name or status are
    /// dropped if the player isn't on the list, while changes of the relationship are always
    /// reported.
    /// </summary>
    private sealed class FriendsEventListener(ZenkFriendsService service) : IFriendsRemoteEventListener
    {
        public void OnPlayerAttributesChanged(OnPlayerAttributesChanged e) =>
            service.GetFriend(e.PlayerId)?.SetAttributes(PlayerAttributesMapper.Instance.ToOriginalMap(e.Attributes?.Map));

        public void OnNewFriendshipRequest(PlayerFriend friend)
        {
            var asking = FriendMapper.Instance.ToOriginal(friend);
            // Before the request event, so that its handlers already read the new count. The
            // sender doesn't join the friends list here.
            service.Report(asking.Id, RelationshipStatus.RequestInitiator);
            service.NewFriendshipRequestEvent.Invoke(asking);
        }

        public void OnFriendAvatarChanged(string friendId, string avatarId)
        {
            if (service.GetFriend(friendId) is not { } friend)
                return;
            // The object is changed before both events, so handlers can read the new avatar from
            // it.
            friend.Avatar = ZenkAvatar.Create(avatarId, null);
            service.FriendAvatarChangeEvent.Invoke(new AvatarEventArgs(friendId, avatarId));
            service.FriendUpdatedEvent.Invoke(friend);
        }

        public void OnFriendRemoved(string friendId)
        {
            if (service.GetFriend(friendId) is { } friend)
                service.Remove(friend);
            // Outside the condition, because an open request from a player who isn't listed must
            // be dropped too.
            service.Report(friendId, RelationshipStatus.None);
        }

        public void OnRevokeFriendshipRequest(string friendId)
        {
            // Handlers of this event run while the request is still counted. Report takes it out
            // afterwards.
            service.RevokeFriendshipEvent.Invoke(friendId);
            service.Report(friendId, RelationshipStatus.None);
        }

        public void OnFriendNameChanged(string friendId, string newName)
        {
            if (service.GetFriend(friendId) is not { } friend)
                return;
            friend.Name = newName;
            service.FriendNameChangedEvent.Invoke(new NameChangedEventArgs(friendId, newName));
            service.FriendUpdatedEvent.Invoke(friend);
        }

        public void OnPlayerStatusChanged(string friendId, Protobuf.PlayerStatus newStatus)
        {
            if (service.GetFriend(friendId) is not { } friend)
                return;
            friend.PlayerStatus = PlayerStatusMapper.Instance.ToOriginal(newStatus);
            service.FriendOnlineStatusChangeEvent.Invoke(new PlayerStatusEventArgs(friend.PlayerStatus, friend));
            service.FriendUpdatedEvent.Invoke(friend);
        }

        public void OnFriendAdded(PlayerFriend friend)
        {
            var added = FriendMapper.Instance.ToOriginal(friend);
            service._friends.TryAdd(added.Id, added);
            service.FriendAddedEvent.Invoke(added);
            // Also takes the new friend out of the open requests, since any status but
            // RequestInitiator removes the id.
            service.Report(added.Id, RelationshipStatus.Friend);
        }
    }
}
