/*
 * Declares the calls to find, create, manage and leave a clan, and to handle requests in both
 * directions. A join request goes from a player to a clan, an invite request from a clan to a
 * player, and each kind has its own cancel, decline, delete, list and count calls. Calls without a
 * clan id act on the clan of the connection's player. Changes made by others arrive through
 * IClansRemoteEventListener.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The player's clan, its members, and the requests between players and clans.</summary>
[RpcService("ClanRemoteService")]
public interface IClanRemoteService
{
    [Rpc("getClanSettings")]
    ClanSettings GetClanSettings(CancellationToken ct);

    [Rpc("getRoles")]
    ClanMemberRole[] GetRoles(CancellationToken ct);

    /// <summary>
    /// Null means that the player has no clan, so callers must check before they use the result.
    /// GetClanById has no such case.
    /// </summary>
    [Rpc("getClan")]
    Clan? GetClan(CancellationToken ct);

    [Rpc("getClanById")]
    Clan GetClanById(string clanId, CancellationToken ct);

    [Rpc("getRecommendedClans")]
    Clan[] GetRecommendedClans(int count, CancellationToken ct);

    [Rpc("findClan")]
    Clan[] FindClan(string filter, int page, int size, CancellationToken ct);

    [Rpc("createClan")]
    Clan CreateClan(string tag, string name, ClanType clanType, CancellationToken ct);

    /// <summary>
    /// Returns nothing, so a refused tag can only show itself as a failed call. The same holds for
    /// validateClanName.
    /// </summary>
    [Rpc("validateClanTag")]
    void ValidateClanTag(string tag, CancellationToken ct);

    [Rpc("validateClanName")]
    void ValidateClanName(string name, CancellationToken ct);

    /// <summary>
    /// Sends tag and name together; to change only one, pass the current value of the other.
    /// </summary>
    [Rpc("renameClan")]
    void RenameClan(string tag, string name, CancellationToken ct);

    [Rpc("setClanDescription")]
    void SetClanDescription(string description, CancellationToken ct);

    [Rpc("changeClanType")]
    void ChangeClanType(ClanType clanType, CancellationToken ct);

    /// <summary>
    /// Takes the picture's bytes and returns a string, whereas the matching event reports an id and
    /// the bytes.
    /// </summary>
    [Rpc("setClanAvatar")]
    string SetClanAvatar(byte[] avatar, CancellationToken ct);

    /// <summary>
    /// The argument is the amount to add, not the new maximum: 5 on a clan of 20 asks for 25.
    /// </summary>
    [Rpc("increaseMaxMembersCount")]
    void IncreaseMaxMembersCount(int increaseValue, CancellationToken ct);

    [Rpc("leaveClan")]
    void LeaveClan(CancellationToken ct);

    [Rpc("getClanMembers")]
    ClanMember[] GetClanMembers(CancellationToken ct);

    /// <summary>
    /// The C# name says ByClanId, but the wire name is getClanMembersById. The id is a clan's, not
    /// a member's.
    /// </summary>
    [Rpc("getClanMembersById")]
    ClanMember[] GetClanMembersByClanId(string clanId, CancellationToken ct);

    [Rpc("kickMember")]
    void KickMember(string memberId, string kickingReason, CancellationToken ct);

    /// <summary>
    /// The role id may be null, so an absent role has to be kept distinct from role 0.
    /// </summary>
    [Rpc("assignRoleToMember")]
    void AssignRoleToMember(string memberId, int? roleId, CancellationToken ct);

    /// <summary>
    /// Takes a role id besides the new leader's id, and this may be null too.
    /// </summary>
    [Rpc("assignLeaderRole")]
    void AssignLeaderRole(string newLeaderMemberId, int? roleId, CancellationToken ct);

    [Rpc("requestToJoinClan")]
    void RequestToJoinClan(string clanId, CancellationToken ct);

    [Rpc("inviteToClan")]
    void InviteToClan(string playerId, CancellationToken ct);

    [Rpc("cancelJoinRequest")]
    void CancelJoinRequest(string requestId, CancellationToken ct);

    [Rpc("cancelInviteRequest")]
    void CancelInviteRequest(string requestId, CancellationToken ct);

    [Rpc("declineJoinRequest")]
    void DeclineJoinRequest(string requestId, CancellationToken ct);

    [Rpc("declineInviteRequest")]
    void DeclineInviteRequest(string requestId, CancellationToken ct);

    /// <summary>
    /// This name and the next begin with a capital letter on the wire, unlike the rest of the
    /// service.
    /// </summary>
    [Rpc("DeleteClosedJoinRequest")]
    void DeleteClosedJoinRequest(string requestId, CancellationToken ct);

    [Rpc("DeleteClosedInviteRequest")]
    void DeleteClosedInviteRequest(string requestId, CancellationToken ct);

    /// <summary>
    /// The four request lists use offset and length, while findClan uses page and size. The third
    /// page of 10 is offset 20 here if pages start at 0.
    /// </summary>
    [Rpc("getPlayerJoinRequests")]
    ClanJoinRequest[] GetPlayerJoinRequests(int offset, int length, CancellationToken ct);

    [Rpc("getClanJoinRequests")]
    ClanJoinRequest[] GetClanJoinRequests(int offset, int length, CancellationToken ct);

    [Rpc("getPlayerInviteRequests")]
    ClanInviteRequest[] GetPlayerInviteRequests(int offset, int length, CancellationToken ct);

    [Rpc("getClanInviteRequests")]
    ClanInviteRequest[] GetClanInviteRequests(int offset, int length, CancellationToken ct);

    [Rpc("getClanJoinRequestsCount")]
    int GetClanJoinRequestsCount(CancellationToken ct);

    /// <summary>
    /// The wire name counts closed requests, while the C# name calls them unread. Keep the string
    /// as it is when renaming the method.
    /// </summary>
    [Rpc("getClanClosedInviteRequestsCount")]
    int GetClanUnreadInviteRequestsCount(CancellationToken ct);

    [Rpc("getPlayerInviteRequestsCount")]
    int GetPlayerInviteRequestsCount(CancellationToken ct);

    /// <summary>
    /// Same difference as above, for the player's own join requests: closed on the wire, unread in
    /// C#.
    /// </summary>
    [Rpc("getPlayerClosedJoinRequestsCount")]
    int GetPlayerUnreadJoinRequestsCount(CancellationToken ct);
}
