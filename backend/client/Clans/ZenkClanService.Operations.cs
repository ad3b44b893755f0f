/*
 * Sends the player's clan actions and queries to the backend and applies accepted changes to the
 * clan kept in memory. Queries only map the reply and leave the cached clan alone. A change makes
 * its remote call first, then updates the cached clan, members or counters, and then raises its
 * event, so an exception from the backend skips the local steps. LeaveClanAsync reverses this: it
 * clears the clan first and puts it back on refusal. Answers to join requests and invitations go
 * through Answer, and paid operations lower the local balance through Deduct.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Clans.Exceptions;
using Korvanth.Zenk.Clans.Mappers;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Clans;

public sealed partial class ZenkClanService
{
    /// <summary>Throws an exception with the backend's reason if this tag cannot be used.</summary>
    public Task ValidateTagAsync(string tag, CancellationToken ct) => ZenkApi.Async(() => _clanRemoteService.ValidateClanTag(tag, ct));

    /// <summary>
    /// The task carries no value, so a refused name can only show up as an exception when the task
    /// is awaited.
    /// </summary>
    public Task ValidateNameAsync(string name, CancellationToken ct) => ZenkApi.Async(() => _clanRemoteService.ValidateClanName(name, ct));

    /// <summary>
    /// The clans found go to the caller only. The player's own clan in _clan is not replaced, even
    /// if it is among the results.
    /// </summary>
    public Task<ZenkClan[]> FindClanAsync(string filter, int page, int size, CancellationToken ct) =>
        ZenkApi.Async(() => ClanMapper.Instance.ToOriginalArray(_clanRemoteService.FindClan(filter, page, size, ct)));

    public Task<ZenkClan> GetClanByIdAsync(string id) =>
        ZenkApi.Async(() => ClanMapper.Instance.ToOriginal(_clanRemoteService.GetClanById(id, default)));

    public Task<ZenkClan[]> GetRecommendedClans(int count) =>
        ZenkApi.Async(() => ClanMapper.Instance.ToOriginalArray(_clanRemoteService.GetRecommendedClans(count, default)));

    /// <summary>
    /// Works for any clan id, but ToMembers takes the role objects from _roles. Before Load has
    /// filled them, each member would get the Unknown role.
    /// </summary>
    public Task<ZenkClanMembers> GetClanMembersAsync(string clanId) =>
        ZenkApi.Async(() => ToMembers(_clanRemoteService.GetClanMembersByClanId(clanId, default)));

    // Join requests of the player, and those of the clan. Loaded page by page.

    public Task<ZenkClanJoinRequest[]> GetPlayerJoinRequestsAsync(int page, int size, CancellationToken token) =>
        ZenkApi.Async(() => ClanJoinRequestMapper.Instance.ToOriginalArray(_clanRemoteService.GetPlayerJoinRequests(page, size, token)));

    public Task<ZenkClanInviteRequest[]> GetPlayerInviteRequestsAsync(int page, int size, CancellationToken token) =>
        ZenkApi.Async(() =>
            ClanInviteRequestMapper.Instance.ToOriginalArray(_clanRemoteService.GetPlayerInviteRequests(page, size, token))
        );

    public Task<ZenkClanJoinRequest[]> GetClanJoinRequestsAsync(int page, int size, CancellationToken token) =>
        ZenkApi.Async(() => ClanJoinRequestMapper.Instance.ToOriginalArray(_clanRemoteService.GetClanJoinRequests(page, size, token)));

    public Task<ZenkClanInviteRequest[]> GetClanInviteRequestsAsync(int page, int size, CancellationToken token) =>
        ZenkApi.Async(() => ClanInviteRequestMapper.Instance.ToOriginalArray(_clanRemoteService.GetClanInviteRequests(page, size, token)));

    /// <summary>An event reports whether the player has joined or only sent a request.</summary>
    public Task RequestToJoinClanAsync(string clanId) => ZenkApi.Async(() => _clanRemoteService.RequestToJoinClan(clanId, default));

    /// <summary>
    /// Only sends the invitation. No counter, cached member or event changes here, because the
    /// player has not joined yet.
    /// </summary>
    public Task InviteToClanAsync(string playerId) => ZenkApi.Async(() => _clanRemoteService.InviteToClan(playerId, default));

    /// <summary>A clan accepts a join request by inviting the player.</summary>
    public Task AcceptJoinRequestAsync(ZenkClanJoinRequest joinRequest) =>
        Answer(
            joinRequest,
            ZenkClanRequestExecutionState.Accepted,
            () => _clanRemoteService.InviteToClan(joinRequest.RequestSender!.Id, default)
        );

    /// <summary>A player accepts an invitation by sending a join request.</summary>
    public Task AcceptInviteRequestAsync(ZenkClanInviteRequest inviteRequest) =>
        Answer(
            inviteRequest,
            ZenkClanRequestExecutionState.Accepted,
            () => _clanRemoteService.RequestToJoinClan(inviteRequest.Clan!.Id, default),
            () =>
            {
                // Adding the negated count brings the counter to zero, for example 3 + (-3) = 0,
                // and tells the listeners. Since this is an addition and not an assignment, an
                // increase that lands between the read and the add is kept. Both of the player's
                // counters are cleared, not just lowered by the one accepted invitation.
                ChangePlayerUnreadJoinRequests(-_playerUnreadJoinRequestsCount);
                ChangePlayerInviteRequests(-_playerInviteRequestCount);
            }
        );

    /// <summary>
    /// Has no follow-up action: the player's counters cover answers from clans and received
    /// invitations, not the player's own pending requests.
    /// </summary>
    public Task CancelJoinRequestAsync(ZenkClanJoinRequest request) =>
        Answer(request, ZenkClanRequestExecutionState.Canceled, () => _clanRemoteService.CancelJoinRequest(request.Id, default));

    /// <summary>
    /// Withdraws an invitation the clan has sent. The clan's counters cover join requests and
    /// declined invitations, so a pending one does not change them.
    /// </summary>
    public Task CancelInviteRequestAsync(ZenkClanInviteRequest request) =>
        Answer(request, ZenkClanRequestExecutionState.Canceled, () => _clanRemoteService.CancelInviteRequest(request.Id, default));

    /// <summary>
    /// The request stops waiting for the clan, so its join request counter drops by one, but only
    /// after the backend has accepted the refusal.
    /// </summary>
    public Task RejectJoinRequestAsync(ZenkClanJoinRequest request) =>
        Answer(
            request,
            ZenkClanRequestExecutionState.Rejected,
            () => _clanRemoteService.DeclineJoinRequest(request.Id, default),
            () => ChangeClanJoinRequests(-1)
        );

    /// <summary>
    /// The mirror of RejectJoinRequestAsync on the player's side: the counter that drops is that of
    /// received invitations.
    /// </summary>
    public Task RejectInviteRequestAsync(ZenkClanInviteRequest request) =>
        Answer(
            request,
            ZenkClanRequestExecutionState.Rejected,
            () => _clanRemoteService.DeclineInviteRequest(request.Id, default),
            () => ChangePlayerInviteRequests(-1)
        );

    /// <summary>Marks a declined join request as seen.</summary>
    public Task ReadClosedJoinRequestAsync(ZenkClanJoinRequest request) =>
        Answer(
            request,
            ZenkClanRequestExecutionState.Read,
            () => _clanRemoteService.DeleteClosedJoinRequest(request.Id, default),
            () => ChangePlayerUnreadJoinRequests(-1)
        );

    /// <summary>Marks a declined invitation as seen by the clan.</summary>
    public Task ReadClosedInviteRequestAsync(ZenkClanInviteRequest request) =>
        Answer(
            request,
            ZenkClanRequestExecutionState.Read,
            () => _clanRemoteService.DeleteClosedInviteRequest(request.Id, default),
            () => ChangeClanUnreadInviteRequests(-1)
        );

    /// <summary>
    /// The order matters: the backend creates the clan, the price leaves the local balance,
    /// LoadClan fetches the members and counters, and only then are listeners told. They can
    /// therefore already use GetClan and GetClanMembers.
    /// </summary>
    public Task<ZenkClan> CreateClanAsync(string tag, string name, ZenkClanType zenkClanType) =>
        ZenkApi.Async(() =>
        {
            var clan = ClanMapper.Instance.ToOriginal(
                _clanRemoteService.CreateClan(tag, name, ClanTypeMapper.ToProto(zenkClanType), default)
            );
            Deduct(_settings.ClanCreateCost);
            LoadClan(clan);
            InvokeOnJoinedToClan(clan);
            return clan;
        });

    public Task SetClanDescriptionAsync(string description) =>
        ZenkApi.Async(() =>
        {
            _clanRemoteService.SetClanDescription(description, default);
            // GetClan throws if the player's clan has been dropped while the call was running. The
            // event is then not raised.
            GetClan().Description = description;
            OnClanDescriptionChangedEvent.Invoke(new ClanDescriptionChangedEventArgs(description));
        });

    public Task SetClanAvatarAsync(byte[] avatar) =>
        ZenkApi.Async(() =>
        {
            // The backend answers with the id of the new picture. The avatar is built from this id
            // and the bytes that the caller already holds.
            var id = _clanRemoteService.SetClanAvatar(avatar, default);
            GetClan().Avatar = ZenkAvatar.Create(id, avatar);
            OnClanAvatarChangedEvent.Invoke(new ClanAvatarChangedEventArgs());
        });

    public Task RenameClanAsync(string newTag, string newName) =>
        ZenkApi.Async(() =>
        {
            _clanRemoteService.RenameClan(newTag, newName, default);
            (GetClan().Name, GetClan().Tag) = (newName, newTag);
            // Charged only after the backend has accepted the new tag and name. Without a
            // configured cost, Deduct does nothing.
            Deduct(_settings.ClanRenameCost);
            OnClanRenamedEvent.Invoke(new ClanRenamedEventArgs(newTag, newName));
        });

    public Task ChangeClanType(ZenkClanType clanType) =>
        ZenkApi.Async(() =>
        {
            _clanRemoteService.ChangeClanType(ClanTypeMapper.ToProto(clanType), default);
            GetClan().ClanType = clanType;
            OnClanTypeChangedEvent.Invoke(new ClanTypeChangedArgs(clanType));
        });

    /// <param name="membersCount">The number of additional places. Each has a price.</param>
    public Task IncreaseMaxMembersCountAsync(int membersCount) =>
        ZenkApi.Async(() =>
        {
            _clanRemoteService.IncreaseMaxMembersCount(membersCount, default);
            // The price is per place. With a cost of 50, a limit of 20 and membersCount 3, the
            // balance falls by 150 and the limit becomes 23. The event carries the new limit of
            // 23, not the 3 added places.
            Deduct(_settings.MembersCountUpgradeCost, membersCount);
            var clan = GetClan();
            clan.MaxMembersCount += membersCount;
            OnClanMaxMembersCountIncreased.Invoke(new ClanMaxMemebersCountIncreasedArgs(clan.MaxMembersCount));
        });

    public Task KickMember(string memberId, string reason) =>
        ZenkApi.Async(() =>
        {
            // Checked locally, so an id outside the clan never reaches the backend. Without a clan
            // IsInMyClan is false, and the same exception is thrown.
            if (!IsInMyClan(memberId))
                throw new ZenkClansException($"Player with id {memberId} not found!");
            _clanRemoteService.KickMember(memberId, reason, default);
            // The member must be fetched before RemoveMember, because the event needs the object
            // and GetClanMember could no longer find it afterwards.
            var kicked = GetClanMember(memberId);
            RemoveMember(memberId);
            OnClanMemberKickedEvent.Invoke(new ClanMemberKickedEventArgs(GetMyClanMember(), kicked));
        });

    public Task AssignRoleAsync(string memberId, int roleId) =>
        ZenkApi.Async(() =>
        {
            _clanRemoteService.AssignRoleToMember(memberId, roleId, default);
            var role = GetRole(roleId);
            var member = GetClanMember(memberId);
            // Changes the cached member in place, so the event and other holders of this object
            // see the new role.
            Assign(member, role);
            OnClanMemberRoleAssignedEvent.Invoke(new ClanMemberRoleAssignedEventArgs(roleId, GetMyClanMember(), member));
        });

    /// <summary>Makes another member the leader. The old leader gets the given role.</summary>
    public Task AssignLeaderRoleAsync(string memberId, int newRoleId) =>
        ZenkApi.Async(() =>
        {
            // Both roles are looked up before the remote call. An unknown newRoleId thus throws
            // while the leadership is still unchanged on the backend.
            var (leaderRole, newRole) = (GetLeaderRole(), GetRole(newRoleId));
            _clanRemoteService.AssignLeaderRole(memberId, newRoleId, default);
            var (leader, me) = (GetClanMember(memberId), GetMyClanMember());
            Assign(leader, leaderRole);
            Assign(me, newRole);
            // Two events, because two members change: the first reports the player's own new role,
            // the second the leader role given to the other member.
            OnRoleAssignedEvent.Invoke(new RoleAssignedEventArgs(newRoleId, me));
            OnClanMemberRoleAssignedEvent.Invoke(new ClanMemberRoleAssignedEventArgs(leaderRole.Id, me, leader));
        });

    public Task LeaveClanAsync() =>
        ZenkApi.Async(() =>
        {
            // The player leaves at once on this client. If the backend refuses, the clan is restored. After a lost connection nobody knows
            // whether the backend has agreed, so the next load decides.
            var (clan, members) = (_clan, _clanMembers);
            (_clan, _clanMembers) = (null, null);
            try
            {
                _clanRemoteService.LeaveClan(default);
            }
            catch (Exception e) when (e is not ConnectionFailedException)
            {
                (_clanMembers, _clan) = (members, clan);
                // Refused, so the exception goes on to the caller. DropClan and the event for
                // leaving are skipped.
                throw;
            }
            // The clan and members are already null, but DropClan also resets the clan's two
            // counters. Doing this only now leaves them intact when the backend refuses.
            DropClan();
            InvokeOnLeftFromClan();
        });

    /// <summary>
    /// Shared by the operations that settle an existing request. The state is written to the
    /// caller's own request object after the call has succeeded. If the call throws, the request
    /// keeps its old state and the counters in afterwards are not touched.
    /// </summary>
    private static Task Answer(ZenkClanRequest request, ZenkClanRequestExecutionState state, Action call, Action? afterwards = null) =>
        ZenkApi.Async(() =>
        {
            call();
            request.ExecutionState = state;
            afterwards?.Invoke();
        });

    /// <summary>Subtracts the price from the local balance, because the backend has already charged it.</summary>
    private static void Deduct(ZenkCurrencyAmount? cost, int times = 1)
    {
        // No cost means that the operation is free, so the inventory is not involved.
        if (cost == null)
            return;
        var ops = ZenkInventoryService.Instance!.CreateInventoryOps();
        // The cost is for one unit: a value of 50 with times 3 removes 150. Apply must follow the
        // removal.
        ops.RemoveCurrency(cost.CurrencyId, cost.Value * times);
        ops.Apply();
    }

    /// <summary>
    /// MembersCount is a number stored in the clan, separate from the member list, so both must be
    /// lowered together. Without a loaded member list the Members property throws before the count
    /// is changed.
    /// </summary>
    private void RemoveMember(string memberId)
    {
        Members.Remove(memberId);
        // The player may leave the clan at the same moment.
        if (_clan is { } clan)
            clan.MembersCount--;
    }
}
