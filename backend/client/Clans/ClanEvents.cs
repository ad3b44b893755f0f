/*
 * Carries the arguments of clan events to their listeners. Records with parameters bring the new
 * values or the members involved. Those without only signal a change, so a listener has to read
 * the current state elsewhere.
 */
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Clans.Events;

// Events about the player.

public sealed record JoinedToClanEventArgs(ZenkClan Clan);

public sealed record KickedFromClanEventArgs(string KickingReason);

public sealed record LeftFromClanEventArgs;

/// <summary>
/// Concerns the local player, while ClanMemberRoleAssignedEventArgs also names the member who
/// received the role.
/// </summary>
public sealed record RoleAssignedEventArgs(int NewRoleId, ZenkClanMember AssignatorMember);

// Events about the player's clan.

public sealed record ClanRenamedEventArgs(string Tag, string Name);

public sealed record ClanTypeChangedArgs(ZenkClanType NewType);

public sealed record ClanMaxMemebersCountIncreasedArgs(int MaxMembersCount);

/// <summary>
/// Has no avatar id, in contrast to the event for a member's avatar.
/// </summary>
public sealed record ClanAvatarChangedEventArgs;

public sealed record ClanDescriptionChangedEventArgs(string Description);

// Members

public sealed record ClanMemberJoinedEventArgs(ZenkClanMember ClanMember);

public sealed record ClanMemberLeftEventArgs(ZenkClanMember ClanMember);

/// <summary>
/// Names both sides: who removed the member and who was removed. ClanMemberLeftEventArgs has only
/// one member.
/// </summary>
public sealed record ClanMemberKickedEventArgs(ZenkClanMember InitiatorMember, ZenkClanMember KickedMember);

public sealed record ClanMemberRoleAssignedEventArgs(int NewRoleId, ZenkClanMember InitiatorMember, ZenkClanMember AssignedMember);

public sealed record AssignedLeaderRoleEventArgs(ZenkClanMember NewLeader);

/// <summary>
/// Brings the id of the avatar and not the picture, which has to be loaded separately.
/// </summary>
public sealed record ClanMemberAvatarChangedEventArgs(string PlayerId, string AvatarId);

public sealed record ClanMemberStatusChangedEventArgs(PlayerStatus PlayerStatus);

public sealed record ClanMemberNameChangedEventArgs(string PlayerId, string Name);

// Requests between players and clans. The last four report changed counters of the service.

public sealed record JoinRequestTakenEventArgs(ZenkPlayer Player, string RequestId);

public sealed record InvitedToClanEventArgs(ZenkClan Clan, string RequestId);

/// <summary>
/// Contains no number, so listeners must read the counter itself.
/// </summary>
public sealed record ClanUnreadRequestsCountChangedArgs;

public sealed record ClanJoinRequestsCountChangedArgs;

public sealed record PlayerInviteRequestsCountChangedArgs;

public sealed record PlayerUnreadJoinRequestsCountChangedArgs;

// Chat and log. The last two report changed counters of their service.

public sealed record ImcomingClanMessageEventArgs(ZenkClanChatMessage Message);

public sealed record LogMessagesCountChangedArgs;

public sealed record ClanChatMessagesCountChangedArgs;
