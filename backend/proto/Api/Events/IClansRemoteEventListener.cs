/*
 * Declares the events through which a client learns of clan changes it did not make itself. The
 * string in each attribute ties an incoming event to its method, so the C# name can change but the
 * string cannot. Some events concern the player's own membership, others the remaining members or
 * the clan's profile. Several carry no arguments, so a handler has to fetch the current requests
 * to see what changed.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>
/// Changes of the player's clan by others, and answers to the player's requests. Some names begin with a capital letter, because the
/// backend sends them like that.
/// </summary>
[EventListener("ClansRemoteEventListener")]
public interface IClansRemoteEventListener
{
    [Event("onKickedEvent")]
    void OnKickedEvent(OnKickedEvent onKickedEvent);

    [Event("onClanDescriptionChanged")]
    void OnClanDescriptionChanged(string description);

    [Event("onClanTagAndNameChanged")]
    void OnClanTagAndNameChanged(OnClanTagAndNameChanged clanTagAndNameChanged);

    [Event("onAssignedLeaderRoleEvent")]
    void OnAssignedLeaderRoleEvent(OnAssignedLeaderRoleEvent onAssignedLeaderRoleEvent);

    /// <summary>
    /// The capital letter is part of the backend's name; changing it to match its neighbours would
    /// break the match.
    /// </summary>
    [Event("OnJoinRequestCancelled")]
    void OnJoinRequestCancelled();

    [Event("onPlayerNameChanged")]
    void OnPlayerNameChanged(string playerId, string name);

    [Event("OnJoinRequestTaken")]
    void OnJoinRequestTaken(OnJoinRequestTakenEvent onJoinRequestTakenEvent);

    [Event("onClanMemberDeclinedRequest")]
    void OnClanMemberDeclinedRequest();

    /// <summary>
    /// The payload type speaks of the maximum member count, although the event name leaves that
    /// word out.
    /// </summary>
    [Event("onClanMembersCountIncreased")]
    void OnClanMembersCountIncreased(OnClanMaxMembersCountIncreased onClanMaxMembersCountIncreased);

    [Event("OnInvitedToClanEvent")]
    void OnInvitedToClanEvent(OnInvitedToClanEvent onInvitedToClanEvent);

    [Event("onInviteRequestDeclined")]
    void OnInviteRequestDeclined();

    [Event("onPlayerAvatarChanged")]
    void OnPlayerAvatarChanged(string playerId, string avatarId);

    [Event("onPlayerAttributesChanged")]
    void OnPlayerAttributesChanged(OnPlayerAttributesChanged onPlayerAttributesChanged);

    [Event("onLeftFromClan")]
    void OnLeftFromClan(OnLeftFromClan onLeftFromClan);

    /// <summary>
    /// Separate from OnMemberJoinedToClan below, which has its own payload type.
    /// </summary>
    [Event("OnJoinedToClan")]
    void OnJoinedToClan(OnJoinedToClanEvent onJoinedToClanEvent);

    [Event("onReadClosedInviteRequest")]
    void OnReadClosedInviteRequest();

    [Event("OnAssignedRoleEvent")]
    void OnAssignedRoleEvent(OnAssignedRoleEvent onAssignedRoleEvent);

    [Event("OnMemberJoinedToClan")]
    void OnMemberJoinedToClan(OnMemberJoinedToClanEvent onMemberJoinedToClanEvent);

    [Event("OnInviteRequestCancelled")]
    void OnInviteRequestCancelled();

    [Event("onOnlineStatusChanged")]
    void OnOnlineStatusChanged(PlayerStatus onlineStatus);

    [Event("onClanTypeChanged")]
    void OnClanTypeChanged(OnClanTypeChanged onClanTypeChanged);

    /// <summary>
    /// Separate from onKickedEvent above, which has its own payload type.
    /// </summary>
    [Event("OnKickedMember")]
    void OnKickedMember(OnKickedMemberEvent onKickedMemberEvent);

    [Event("onJoinRequestDeclined")]
    void OnJoinRequestDeclined();

    /// <summary>
    /// Carries the picture's bytes as well as its id, unlike onPlayerAvatarChanged, which sends
    /// only an id.
    /// </summary>
    [Event("onClanAvatarChanged")]
    void OnClanAvatarChanged(string avatarId, byte[] avatar);
}
