/*
 * Declares the events that keep a friend list current after it was loaded. Additions and new
 * requests carry a whole PlayerFriend, while removals and single changes carry only the friend's
 * id.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Changes of friends and friendships.</summary>
[EventListener("FriendsRemoteEventListener")]
public interface IFriendsRemoteEventListener
{
    /// <summary>
    /// The clan listener has an event with this same name, so the listener name is needed to tell
    /// them apart.
    /// </summary>
    [Event("onPlayerAttributesChanged")]
    void OnPlayerAttributesChanged(OnPlayerAttributesChanged onPlayerAttributesChanged);

    [Event("onNewFriendshipRequest")]
    void OnNewFriendshipRequest(PlayerFriend friend);

    [Event("onFriendAvatarChanged")]
    void OnFriendAvatarChanged(string friendId, string avatarId);

    [Event("onFriendRemoved")]
    void OnFriendRemoved(string friendId);

    [Event("onRevokeFriendshipRequest")]
    void OnRevokeFriendshipRequest(string friendId);

    [Event("onFriendNameChanged")]
    void OnFriendNameChanged(string friendId, string newName);

    [Event("onPlayerStatusChanged")]
    void OnPlayerStatusChanged(string friendId, PlayerStatus newStatus);

    [Event("onFriendAdded")]
    void OnFriendAdded(PlayerFriend friend);
}
