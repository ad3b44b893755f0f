/*
 * Keeps the clan service's copy of the clan, its members and its request counts in step with the
 * backend. A handler usually changes that state first and then raises the matching event of the
 * service, so that subscribers see the new state. Players are looked up with Find, which gives
 * null for someone outside the clan so that the event can be ignored, or with Require, which
 * throws because the event makes no sense without that member. Request counts are changed by
 * differences, through the service's Change methods.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Clans.Exceptions;
using Korvanth.Zenk.Clans.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Clans;

public sealed partial class ZenkClanService
{
    /// <summary>Applies changes of the clan by other members, and answers to the player's requests.</summary>
    private sealed class ClansRemoteEventListener(ZenkClanService service) : IClansRemoteEventListener
    {
        public void OnKickedEvent(OnKickedEvent onKickedEvent)
        {
            // The clan is dropped before anyone is told, so the handler and the event's
            // subscribers already find the player without it. Both receive the same arguments
            // object.
            service.DropClan();
            var e = new KickedFromClanEventArgs(onKickedEvent.KickingReason);
            service.KickedFromClanHandler?.Invoke(e);
            service.OnKickedFromClanEvent.Invoke(e);
        }

        public void OnClanDescriptionChanged(string description)
        {
            service.GetClan().Description = description;
            service.OnClanDescriptionChangedEvent.Invoke(new ClanDescriptionChangedEventArgs(description));
        }

        public void OnClanTagAndNameChanged(OnClanTagAndNameChanged clanTagAndNameChanged)
        {
            var (tag, name) = (clanTagAndNameChanged.NewClanTag, clanTagAndNameChanged.NewClanName);
            (service.GetClan().Name, service.GetClan().Tag) = (name, tag);
            service.OnClanRenamedEvent.Invoke(new ClanRenamedEventArgs(tag, name));
        }

        public void OnAssignedLeaderRoleEvent(OnAssignedLeaderRoleEvent onAssignedLeaderRoleEvent)
        {
            // Both are read before the first Assign. Once the new leader has the role, two members
            // hold it for a moment, and the old leader could no longer be told apart by role.
            var (oldLeader, leaderRole) = (service.GetLeaderMember(), service.GetLeaderRole());
            var newLeader = service.GetClanMember(onAssignedLeaderRoleEvent.NewLeaderId);
            Assign(newLeader, leaderRole);
            // The backend decides which role the old leader gets; the event carries its number.
            Assign(oldLeader, service.GetRole(onAssignedLeaderRoleEvent.OldLeaderRole));
            service.OnAssignedLeaderRoleEvent.Invoke(new AssignedLeaderRoleEventArgs(newLeader));
            // The old leader is passed as the one who assigns the role, in the same place as the
            // assignator in OnAssignedRoleEvent.
            service.OnClanMemberRoleAssignedEvent.Invoke(new ClanMemberRoleAssignedEventArgs(leaderRole.Id, oldLeader, newLeader));
        }

        /// <summary>
        /// The sender has withdrawn the request, so one less is open: 3 becomes 2.
        /// </summary>
        public void OnJoinRequestCancelled() => service.ChangeClanJoinRequests(-1);

        public void OnPlayerNameChanged(string playerId, string name)
        {
            if (Find(playerId) is not { } member)
                return;
            member.Friend.Name = name;
            service.OnClanMemberNameChangedEvent.Invoke(new ClanMemberNameChangedEventArgs(playerId, name));
        }

        public void OnJoinRequestTaken(OnJoinRequestTakenEvent onJoinRequestTakenEvent)
        {
            // Mapped before the count changes, so a player that cannot be mapped leaves the count
            // as it was.
            var player = PlayerMapper.Instance.ToOriginal(onJoinRequestTakenEvent.Player);
            service.ChangeClanJoinRequests(+1);
            service.OnJoinRequestTakenEvent.Invoke(new JoinRequestTakenEventArgs(player, onJoinRequestTakenEvent.RequestId));
        }

        /// <summary>
        /// Another member has declined a join request, so it is no longer open for this player
        /// either.
        /// </summary>
        public void OnClanMemberDeclinedRequest() => service.ChangeClanJoinRequests(-1);

        public void OnClanMembersCountIncreased(OnClanMaxMembersCountIncreased onClanMaxMembersCountIncreased)
        {
            // The new limit itself, not the number of added places, so it replaces the old value.
            var count = onClanMaxMembersCountIncreased.NewMembersCountValue;
            service.GetClan().MaxMembersCount = count;
            service.OnClanMaxMembersCountIncreased.Invoke(new ClanMaxMemebersCountIncreasedArgs(count));
        }

        public void OnInvitedToClanEvent(OnInvitedToClanEvent onInvitedToClanEvent)
        {
            var clan = ClanMapper.Instance.ToOriginal(onInvitedToClanEvent.Clan);
            service.ChangePlayerInviteRequests(+1);
            service.OnInvitedToClanEvent.Invoke(new InvitedToClanEventArgs(clan, onInvitedToClanEvent.RequestId));
        }

        /// <summary>
        /// A declined invitation stays on the clan's side until someone has read it.
        /// OnReadClosedInviteRequest takes it off the count again.
        /// </summary>
        public void OnInviteRequestDeclined() => service.ChangeClanUnreadInviteRequests(+1);

        public void OnPlayerAvatarChanged(string playerId, string avatarId)
        {
            if (Find(playerId) is not { } member)
                return;
            // Only the id is sent here, so the new avatar starts without picture bytes, unlike the
            // clan's avatar in OnClanAvatarChanged.
            member.Friend.Avatar = ZenkAvatar.Create(avatarId, null);
            service.OnClanMemberAvatarChangedEvent.Invoke(new ClanMemberAvatarChangedEventArgs(playerId, avatarId));
        }

        public void OnPlayerAttributesChanged(OnPlayerAttributesChanged onPlayerAttributesChanged)
        {
            // Changes the member's Friend in place and, unlike a new name or avatar, raises no
            // event of the service.
            if (Find(onPlayerAttributesChanged.PlayerId) is { } member)
                ZenkClanExtension.SetAttributes(
                    member.Friend,
                    PlayerAttributesMapper.Instance.ToOriginalMap(onPlayerAttributesChanged.Attributes?.Map)
                );
        }

        public void OnLeftFromClan(OnLeftFromClan onLeftFromClan)
        {
            // The member who has left also receives this event, but no longer has a clan.
            if (Find(onLeftFromClan.MemberId) is not { } member)
                return;
            // The member is looked up before the removal, because the event still has to carry the
            // object.
            service.RemoveMember(member.Id);
            service.OnClanMemberLeftEvent.Invoke(new ClanMemberLeftEventArgs(member));
        }

        public void OnJoinedToClan(OnJoinedToClanEvent onJoinedToClanEvent)
        {
            var clan = ClanMapper.Instance.ToOriginal(onJoinedToClanEvent.Clan);
            service.LoadClan(clan);
            // Adding the negative of the current value gives zero: 4 invitations change by -4. A
            // player who has joined a clan has no more use for open invitations or unread answers
            // to join requests.
            service.ChangePlayerInviteRequests(-service._playerInviteRequestCount);
            service.ChangePlayerUnreadJoinRequests(-service._playerUnreadJoinRequestsCount);
            // Comes last, so subscribers find the clan loaded and the player's request counts at
            // zero.
            service.InvokeOnJoinedToClan(clan);
        }

        public void OnReadClosedInviteRequest() => service.ChangeClanUnreadInviteRequests(-1);

        public void OnAssignedRoleEvent(OnAssignedRoleEvent onAssignedRoleEvent)
        {
            // Both members are looked up before the role changes, so an unknown id throws while
            // the state is still untouched.
            var assignator = Require(onAssignedRoleEvent.AssignatorMemberId);
            var member = Require(onAssignedRoleEvent.AssigningMemberId);
            var roleId = onAssignedRoleEvent.NewRoleId;
            Assign(member, service.GetRole(roleId));
            // The local player's own new role has a separate event, which names only the role and
            // the one who assigned it.
            if (member.Friend.IsLocal())
                service.OnRoleAssignedEvent.Invoke(new RoleAssignedEventArgs(roleId, assignator));
            else
                service.OnClanMemberRoleAssignedEvent.Invoke(new ClanMemberRoleAssignedEventArgs(roleId, assignator, member));
        }

        public void OnMemberJoinedToClan(OnMemberJoinedToClanEvent onMemberJoinedToClanEvent)
        {
            var member = service.ToMember(onMemberJoinedToClanEvent.ClanMember);
            service.Members.Add(member);
            // The clan object holds its own number of members, which does not follow from the
            // list, so it has to be raised along with it.
            service.GetClan().MembersCount++;
            var e = new ClanMemberJoinedEventArgs(member);
            service.ClanMemberJoinedToClanHandler?.Invoke(e);
            service.OnClanMemberJoinedEvent.Invoke(e);
            // Accepting a join request closes it, so one less is open. Other ways of joining leave
            // this count alone.
            if (onMemberJoinedToClanEvent.JoinClanType == JoinClanType.ByAcceptJoinRequest)
                service.ChangeClanJoinRequests(-1);
        }

        public void OnInviteRequestCancelled() => service.ChangePlayerInviteRequests(-1);

        public void OnOnlineStatusChanged(Protobuf.PlayerStatus onlineStatus)
        {
            if (Find(onlineStatus.PlayerId) is not { } member)
                return;
            member.Friend.PlayerStatus = PlayerStatusMapper.Instance.ToOriginal(onlineStatus);
            service.OnClanMemberStatusChangedEvent.Invoke(new ClanMemberStatusChangedEventArgs(member.Friend.PlayerStatus));
        }

        public void OnClanTypeChanged(OnClanTypeChanged onClanTypeChanged)
        {
            // A number outside 0 to 2 throws here, before the clan is changed.
            var type = ClanTypeMapper.ToOriginal(onClanTypeChanged.NewClanType);
            service.GetClan().ClanType = type;
            service.OnClanTypeChangedEvent.Invoke(new ClanTypeChangedArgs(type));
        }

        public void OnKickedMember(OnKickedMemberEvent onKickedMemberEvent)
        {
            // Both are looked up before the removal; afterwards the kicked member could not be
            // found for the event.
            var kicked = Require(onKickedMemberEvent.KickedMemberId);
            var kicker = Require(onKickedMemberEvent.KickerMemberId);
            service.RemoveMember(kicked.Id);
            service.OnClanMemberKickedEvent.Invoke(new ClanMemberKickedEventArgs(kicker, kicked));
        }

        /// <summary>
        /// Counts an answer that the player has not seen yet. Joining a clan sets this count back
        /// to zero.
        /// </summary>
        public void OnJoinRequestDeclined() => service.ChangePlayerUnreadJoinRequests(+1);

        public void OnClanAvatarChanged(string avatarId, byte[] avatar)
        {
            service.GetClan().Avatar = ZenkAvatar.Create(avatarId, avatar);
            service.OnClanAvatarChangedEvent.Invoke(new ClanAvatarChangedEventArgs());
        }

        /// <summary>
        /// Membership is checked first, so GetClanMember is only asked for players in the clan.
        /// </summary>
        private ZenkClanMember? Find(string playerId) => service.IsInMyClan(playerId) ? service.GetClanMember(playerId) : null;

        private ZenkClanMember Require(string id) => Find(id) ?? throw new ZenkClansException($"Member with id {id} not found!");
    }
}
