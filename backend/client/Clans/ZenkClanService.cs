/*
 * Holds the clan state of the player in memory: settings, roles, the current clan, its members and
 * four request counters. Load fills it from the backend, with the roles before the members,
 * because ToMember links each member to a loaded role. The getters answer from these fields
 * without a remote call. Operations change the fields through helpers such as LoadClan, DropClan
 * and Assign, then raise events. The state may be read on several threads, so the references are
 * volatile and the counters change through Interlocked.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Clans.Events;
using Korvanth.Zenk.Clans.Exceptions;
using Korvanth.Zenk.Clans.Mappers;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Clans;

/// <summary>
/// The player's clan with its members and roles, and the requests between the player and clans. The backend checks all permissions. The
/// player's own changes are applied as soon as they are accepted, without waiting for the event that other members receive.
/// </summary>
public sealed partial class ZenkClanService : ZenkService<ZenkClanService>
{
    public readonly ZenkEvent<JoinedToClanEventArgs> OnJoinedToClanEvent = new();
    public readonly ZenkEvent<KickedFromClanEventArgs> OnKickedFromClanEvent = new();
    public readonly ZenkEvent<RoleAssignedEventArgs> OnRoleAssignedEvent = new();
    public readonly ZenkEvent<LeftFromClanEventArgs> OnLeftFromClanEvent = new();
    public readonly ZenkEvent<ClanRenamedEventArgs> OnClanRenamedEvent = new();
    public readonly ZenkEvent<ClanTypeChangedArgs> OnClanTypeChangedEvent = new();
    public readonly ZenkEvent<ClanMaxMemebersCountIncreasedArgs> OnClanMaxMembersCountIncreased = new();
    public readonly ZenkEvent<ClanMemberJoinedEventArgs> OnClanMemberJoinedEvent = new();
    public readonly ZenkEvent<ClanMemberLeftEventArgs> OnClanMemberLeftEvent = new();
    public readonly ZenkEvent<ClanMemberKickedEventArgs> OnClanMemberKickedEvent = new();
    public readonly ZenkEvent<ClanMemberRoleAssignedEventArgs> OnClanMemberRoleAssignedEvent = new();
    public readonly ZenkEvent<JoinRequestTakenEventArgs> OnJoinRequestTakenEvent = new();
    public readonly ZenkEvent<InvitedToClanEventArgs> OnInvitedToClanEvent = new();
    public readonly ZenkEvent<ClanUnreadRequestsCountChangedArgs> OnClanUnreadRequestsCountChangedEvent = new();
    public readonly ZenkEvent<ClanJoinRequestsCountChangedArgs> OnClanJoinRequestsCountChangedEvent = new();
    public readonly ZenkEvent<PlayerInviteRequestsCountChangedArgs> OnPlayerInviteRequestsCountChangedEvent = new();
    public readonly ZenkEvent<PlayerUnreadJoinRequestsCountChangedArgs> OnPlayerUnreadJoinRequestsCountChangedEvent = new();
    public readonly ZenkEvent<AssignedLeaderRoleEventArgs> OnAssignedLeaderRoleEvent = new();
    public readonly ZenkEvent<ClanAvatarChangedEventArgs> OnClanAvatarChangedEvent = new();
    public readonly ZenkEvent<ClanMemberAvatarChangedEventArgs> OnClanMemberAvatarChangedEvent = new();
    public readonly ZenkEvent<ClanMemberStatusChangedEventArgs> OnClanMemberStatusChangedEvent = new();
    public readonly ZenkEvent<ClanMemberNameChangedEventArgs> OnClanMemberNameChangedEvent = new();
    public readonly ZenkEvent<ClanDescriptionChangedEventArgs> OnClanDescriptionChangedEvent = new();

    // For other services that must be up to date before any screen. Called at once, on any thread.
    internal event Action<JoinedToClanEventArgs>? JoinedToClanHandler;
    internal event Action<ClanMemberJoinedEventArgs>? ClanMemberJoinedToClanHandler;
    internal event Action<KickedFromClanEventArgs>? KickedFromClanHandler;
    internal event Action<LeftFromClanEventArgs>? LeftFromClanHandler;

    /// <summary>
    /// Takes its connection from ZenkPlayerApi, which must therefore exist before this service is
    /// created.
    /// </summary>
    private readonly ClanRemoteService _clanRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    /// <summary>
    /// Receives this service in the constructor and is exposed through Listeners.
    /// </summary>
    private readonly ClansRemoteEventListener _remoteEventListener;

    /// <summary>
    /// Null means that the player has no clan. Writers set the members before the clan and clear
    /// the clan before the members, so a clan that is present already has its member list. Keep
    /// this order in new code.
    /// </summary>
    private volatile ZenkClan? _clan;
    private volatile ZenkClanMembers? _clanMembers;
    /// <summary>
    /// Load fills a new dictionary and then swaps the reference, so a reader sees either the old
    /// roles or the complete new ones.
    /// </summary>
    private volatile OrderedDictionary<int, ZenkClanMemberRole> _roles = [];
    private volatile ZenkClanSettings _settings = new();

    // The player's unread requests: answers of clans, and invitations.
    private int _playerUnreadJoinRequestsCount;
    private int _playerInviteRequestCount;

    // The clan's unread requests: join requests, and declined invitations.
    private int _clanJoinRequestsCount;
    private int _clanUnreadInviteRequestsCount;

    public ZenkClanService()
    {
        _remoteEventListener = new ClansRemoteEventListener(this);
        // Requires ZenkFriendsService to exist already. Each clan member carries a Friend object
        // with its own relationship, which would become stale without this listener.
        ZenkFriendsService.Instance!.RelationshipChangedEvent.AddListener(e =>
        {
            // The local copy protects against the clan being dropped on another thread between the
            // check and the lookup. Players outside the clan are ignored.
            if (_clanMembers is { } members && members.Contains(e.PlayerId))
                members.GetById(e.PlayerId).Friend.Relationship = e.Relationship;
        });
    }

    /// <summary>
    /// Settings come first, as they show whether clans are enabled. Roles follow, and the clan
    /// comes last because its members need the roles.
    /// </summary>
    public override void Load()
    {
        try
        {
            _settings = ClanSettingsMapper.Instance.ToOriginal(_clanRemoteService.GetClanSettings(default));
        }
        catch (ClansIsNotEnabledRpcException)
        {
            // Clans being disabled is not an error for loading. The method ends quietly, and no
            // roles, clan or counters are requested.
            return;
        }
        var roles = new OrderedDictionary<int, ZenkClanMemberRole>();
        // Assigning by key lets a repeated id overwrite the earlier role instead of throwing.
        foreach (var role in ClanMemberRoleMapper.Instance.ToOriginalList(_clanRemoteService.GetRoles(default)))
            roles[role.Id] = role;
        _roles = roles;

        // A null reply means that the player has no clan. With a clan, LoadClan requests the
        // clan's counters and the method ends; the player's own counters are requested only
        // without one.
        if (_clanRemoteService.GetClan(default) is { } clan)
        {
            LoadClan(ClanMapper.Instance.ToOriginal(clan));
            return;
        }
        _playerInviteRequestCount = _clanRemoteService.GetPlayerInviteRequestsCount(default);
        _playerUnreadJoinRequestsCount = _clanRemoteService.GetPlayerUnreadJoinRequestsCount(default);
    }

    public override void Unload()
    {
        DropClan();
        _roles = [];
    }

    protected override object[] Listeners => [_remoteEventListener];

    /// <summary>Throws an exception if the player has no clan.</summary>
    public ZenkClan GetClan() => _clan ?? throw new IsNotInClanException();

    public bool IsInClan() => _clan != null;

    public ZenkClanSettings GetSettings() => _settings;

    public int GetPlayerUnreadJoinRequestsCount() => _playerUnreadJoinRequestsCount;

    public int GetPlayerInviteRequestsCount() => _playerInviteRequestCount;

    public int GetClanUnreadInviteRequestsCount() => _clanUnreadInviteRequestsCount;

    public int GetClanJoinRequestsCount() => _clanJoinRequestsCount;

    /// <summary>
    /// Throws for an unknown id, unlike ToMember, which falls back to the Unknown role. Callers
    /// here are about to assign the role and need a real one.
    /// </summary>
    public ZenkClanMemberRole GetRole(int roleId) =>
        _roles.TryGetValue(roleId, out var role) ? role : throw new ZenkClansException($"Role with ID {roleId} not found!");

    /// <summary>
    /// Returns null without a clan, whereas GetClanMembersArray returns an empty array and
    /// GetClanMember throws.
    /// </summary>
    public ZenkClanMembers? GetClanMembers() => _clanMembers;

    public ZenkClanMember[] GetClanMembersArray() => _clanMembers?.AsArray() ?? [];

    /// <summary>
    /// Comparing with true turns the null of a missing member list into false.
    /// </summary>
    public bool IsInMyClan(string playerId) => _clanMembers?.Contains(playerId) == true;

    public ZenkClanMember GetClanMember(string playerId) => Members.GetById(playerId);

    /// <summary>
    /// Finds the player in the member list by the id from ZenkPlayerService, whose player must be
    /// loaded. Throws IsNotInClanException without a clan, and ZenkClansException if the list lacks
    /// the player.
    /// </summary>
    public ZenkClanMember GetMyClanMember()
    {
        var id = ZenkPlayerService.Instance!.Player!.Id;
        return Members.Contains(id) ? Members.GetById(id) : throw new ZenkClansException($"Player with id {id} not found!");
    }

    /// <summary>
    /// The avatar of a player's clan. For members of the player's own clan it is the same object, whose picture is loaded.
    /// </summary>
    public ZenkAvatar? GetPlayerClanAvatar(ZenkPlayer player) => IsInMyClan(player.Id) ? _clan?.Avatar : player.GetClanAvatar();

    private ZenkClanMembers Members => _clanMembers ?? throw new IsNotInClanException();

    /// <summary>
    /// The leader role is the one with the highest level, not one with a fixed id: of the levels 1,
    /// 5 and 10 it is the role with 10. MaxBy gives null for an empty list, which becomes the
    /// exception.
    /// </summary>
    private ZenkClanMemberRole GetLeaderRole() =>
        _roles.Values.MaxBy(role => role.Level) ?? throw new ZenkClansException("There are no roles");

    private ZenkClanMember GetLeaderMember() =>
        Members.AsArray().MaxBy(member => member.Role.Level) ?? throw new ZenkClansException("There are no members");

    /// <summary>Sets the clan last, so that screens never see it without its members.</summary>
    private void LoadClan(ZenkClan clan)
    {
        ZenkAvatarService.Instance!.LoadAvatar(clan.Avatar, ZenkCacheMode.Use);
        // Needs _roles to be loaded. If this or one of the next calls throws, _clan is not
        // assigned.
        _clanMembers = ToMembers(_clanRemoteService.GetClanMembers(default));
        _clanJoinRequestsCount = _clanRemoteService.GetClanJoinRequestsCount(default);
        _clanUnreadInviteRequestsCount = _clanRemoteService.GetClanUnreadInviteRequestsCount(default);
        _clan = clan;
    }

    /// <summary>
    /// Clears in the reverse order of LoadClan, the clan first. The player's own two counters are
    /// left alone, since they do not belong to the clan.
    /// </summary>
    private void DropClan()
    {
        _clan = null;
        _clanMembers = null;
        _clanJoinRequestsCount = 0;
        _clanUnreadInviteRequestsCount = 0;
    }

    private ZenkClanMembers ToMembers(ClanMember[] members) => new(Array.ConvertAll(members, ToMember));

    private ZenkClanMember ToMember(ClanMember proto)
    {
        var member = ClanMemberMapper.Instance.ToOriginal(proto);
        // The backend sends only a role id. An id that is missing from _roles gives the Unknown
        // role, so one such member does not stop the whole list from loading.
        member.Role = _roles.TryGetValue(member.RoleId, out var role) ? role : ZenkClanMemberRole.Unknown;
        return member;
    }

    /// <summary>
    /// RoleId and Role describe the same thing and must change together, otherwise lookups by id
    /// and by level would disagree.
    /// </summary>
    private static void Assign(ZenkClanMember member, ZenkClanMemberRole role) => (member.RoleId, member.Role) = (role.Id, role);

    /// <summary>
    /// The internal handlers run first, so other services are up to date when the public event is
    /// raised. Call this only after LoadClan.
    /// </summary>
    private void InvokeOnJoinedToClan(ZenkClan clan)
    {
        var e = new JoinedToClanEventArgs(clan);
        JoinedToClanHandler?.Invoke(e);
        OnJoinedToClanEvent.Invoke(e);
    }

    /// <summary>
    /// Uses the same order as for joining. The state must be cleared beforehand, so that handlers
    /// asking IsInClan get false.
    /// </summary>
    private void InvokeOnLeftFromClan()
    {
        var e = new LeftFromClanEventArgs();
        LeftFromClanHandler?.Invoke(e);
        OnLeftFromClanEvent.Invoke(e);
    }

    private void ChangePlayerInviteRequests(int by)
    {
        // An atomic add, because a plain += could lose a change made on another thread. The event
        // carries no number, so listeners read the getter, and the counter must be changed before
        // Invoke.
        Interlocked.Add(ref _playerInviteRequestCount, by);
        OnPlayerInviteRequestsCountChangedEvent.Invoke(new PlayerInviteRequestsCountChangedArgs());
    }

    private void ChangePlayerUnreadJoinRequests(int by)
    {
        Interlocked.Add(ref _playerUnreadJoinRequestsCount, by);
        OnPlayerUnreadJoinRequestsCountChangedEvent.Invoke(new PlayerUnreadJoinRequestsCountChangedArgs());
    }

    /// <summary>
    /// The argument is a signed difference, not a new total: with 4 requests, -1 leaves 3.
    /// </summary>
    private void ChangeClanJoinRequests(int by)
    {
        Interlocked.Add(ref _clanJoinRequestsCount, by);
        OnClanJoinRequestsCountChangedEvent.Invoke(new ClanJoinRequestsCountChangedArgs());
    }

    /// <summary>
    /// Counts the declined invitations that the clan has not yet seen, and reports through
    /// OnClanUnreadRequestsCountChangedEvent.
    /// </summary>
    private void ChangeClanUnreadInviteRequests(int by)
    {
        Interlocked.Add(ref _clanUnreadInviteRequestsCount, by);
        OnClanUnreadRequestsCountChangedEvent.Invoke(new ClanUnreadRequestsCountChangedArgs());
    }
}
