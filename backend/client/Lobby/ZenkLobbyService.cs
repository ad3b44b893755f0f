/*
 * Keeps the local player's party and both invitation lists, and sends the player's actions to the
 * backend. CreateLobby and JoinLobby go through Enter, which sets the party from the answer, and
 * LeaveLobby clears it. Other actions on the party only send a request, and the nested listener
 * applies the change when the backend's event arrives. Withdrawing or refusing an invitation also
 * updates the matching list here. Load fetches the waiting invitations, and Unload forgets the
 * party and both lists.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Lobby.Mappers;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;
using PlayerTypes = Korvanth.Zenk.Common.EnumMapper<Korvanth.Zenk.Protobuf.LobbyPlayerType, Korvanth.Zenk.Lobby.LobbyPlayerType>;

namespace Korvanth.Zenk.Lobby;

/// <summary>
/// The player's party and invitations. The player's own changes appear when the backend has sent them to all members. Only creating,
/// joining and leaving take effect at once.
/// </summary>
public sealed partial class ZenkLobbyService : ZenkService<ZenkLobbyService>
{
    public readonly ZenkEvent<NewPlayerJoinedEventArgs> NewPlayerJoinedEvent = new();
    public readonly ZenkEvent<NewSpectatorJoinedEventArgs> NewSpectatorJoinedEvent = new();
    public readonly ZenkEvent<LobbyPlayerTypeChangedEventArgs> LobbyPlayerTypeChangedEvent = new();
    public readonly ZenkEvent<NewPlayerInvitedEventArgs> NewPlayerInvitedEvent = new();
    public readonly ZenkEvent<NewSpectatorInvitedEventArgs> NewSpectatorInvitedEvent = new();
    public readonly ZenkEvent<PlayerLeftEventArgs> PlayerLeftEvent = new();
    public readonly ZenkEvent<PlayerKickedEventArgs> PlayerKickedEvent = new();
    public readonly ZenkEvent<PlayerRefusedEventArgs> PlayerRefusedEvent = new();
    public readonly ZenkEvent<PlayerRevokedEventArgs> PlayerRevokedEvent = new();
    public readonly ZenkEvent<LobbyJoinedEventArgs> LobbyJoinedEvent = new();
    /// <summary>
    /// Raised by LeaveLobby. If the local player is kicked, PlayerKickedEvent comes instead.
    /// </summary>
    public readonly ZenkEvent<LobbyLeftEventArgs> LobbyLeftEvent = new();
    /// <summary>
    /// Carries no data: listeners read LobbyInvitesIncoming again.
    /// </summary>
    public readonly ZenkEvent IncomingInvitesChangedEvent = new();
    public readonly ZenkEvent OutcomingInvitesChangedEvent = new();
    public readonly ZenkEvent<ReceivedInviteEventArgs> ReceivedInviteEvent = new();
    public readonly ZenkEvent<LobbyNameChangedEventArgs> LobbyNameChangedEvent = new();
    public readonly ZenkEvent<LobbyJoinableChangedEventArgs> LobbyJoinableChangedEvent = new();
    public readonly ZenkEvent<LobbyTypeChangedEventArgs> LobbyTypeChangedEvent = new();
    public readonly ZenkEvent<LobbyOwnerChangedEventArgs> LobbyOwnerChangedEvent = new();
    public readonly ZenkEvent<LobbyMaxMembersChangedEventArgs> LobbyMaxMembersChangedEvent = new();
    public readonly ZenkEvent<LobbyMaxSpectatorsChangedEventArgs> LobbyMaxSpectatorsChangedEvent = new();
    public readonly ZenkEvent<LobbyDataChangedEventArgs> LobbyDataChangedEvent = new();
    public readonly ZenkEvent<LobbyGameServerChangedEventArgs> LobbyGameServerChangedEvent = new();
    public readonly ZenkEvent<LobbyPhotonGameChangedEventArgs> LobbyPhotonGameChangedEvent = new();
    public readonly ZenkEvent<LobbyChatMessageEventArgs> LobbyChatMessageEvent = new();

    /// <summary>
    /// ZenkPlayerApi.Instance must exist before this service is created, because the initializer
    /// uses it.
    /// </summary>
    private readonly MatchmakingRemoteService _matchmakingRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly MatchmakingEventListener _remoteEventListener;

    // Held from a call until its answer is applied, so that events about the new party are not lost. Screens never wait for it: they read
    // the two fields below, which are always replaced as a whole.
    private readonly Lock _lock = new();
    /// <summary>
    /// Volatile, because IsInLobby, PresentLobby and others read it without the lock and must see a
    /// change made by another thread.
    /// </summary>
    private volatile ZenkLobby? _currentLobby;

    public ZenkLobbyService()
    {
        _remoteEventListener = new MatchmakingEventListener(this);
        // ZenkFriendsService must exist already, too. The handler changes the player object in
        // place, so the arrays of the party stay the same. Members and spectators are searched
        // before invitations, and only the first match is updated.
        ZenkFriendsService.Instance!.RelationshipChangedEvent.AddListener(e =>
        {
            if ((_currentLobby?.GetLobbyAny(e.PlayerId) ?? _currentLobby?.GetLobbyAnyInvite(e.PlayerId)) is { } player)
                player.Relationship = e.Relationship;
        });
    }

    /// <summary>Throws an exception if the player has no party.</summary>
    public ZenkLobby CurrentLobby => _currentLobby ?? throw new OutOfLobbyException();

    /// <summary>The same, or null.</summary>
    public ZenkLobby? PresentLobby => _currentLobby;

    /// <summary>Invitations that the player can accept. Changes replace the list.</summary>
    public List<ZenkLobbyInvite> LobbyInvitesIncoming { get; set; } = [];

    /// <summary>Invitations that the player has sent from the current lobby. Changes replace the list.</summary>
    public List<ZenkLobbyInvite> LobbyInvitesOutcoming { get; set; } = [];

    /// <summary>
    /// Replaces the whole list with the backend's answer. Only incoming invitations are fetched.
    /// </summary>
    public override void Load() =>
        LobbyInvitesIncoming = LobbyInviteMapper.Instance.ToReadableList(_matchmakingRemoteService.GetInvitesToLobby(default));

    /// <summary>
    /// Only forgets local state: the backend is not told, and no event is raised.
    /// </summary>
    public override void Unload()
    {
        _currentLobby = null;
        LobbyInvitesIncoming = [];
        LobbyInvitesOutcoming = [];
    }

    protected override object[] Listeners => [_remoteEventListener];

    public bool IsInLobby() => _currentLobby != null;

    /// <summary>
    /// Comparing with true turns the null of a missing party into false.
    /// </summary>
    public bool IsLobbyOwner() => _currentLobby?.LobbyOwner.IsLocal() == true;

    public Task<ZenkLobby> CreateLobby(string name, ZenkLobby.LobbyType type, int maxMembers, int maxSpectators) =>
        Enter(() =>
        {
            var wireType = EnumMapper<LobbyType, ZenkLobby.LobbyType>.ToProto(type);
            return LobbyMapper.Instance.ToOriginal(
                _matchmakingRemoteService.CreateLobby(name, wireType, maxMembers, maxSpectators, default)
            );
        });

    public Task<ZenkLobby> JoinLobby(string lobbyId) => JoinLobby(lobbyId, LobbyPlayerType.Any);

    public Task<ZenkLobby> JoinLobby(string lobbyId, LobbyPlayerType playerType) =>
        Enter(() =>
        {
            var lobby = LobbyMapper.Instance.ToOriginal(
                _matchmakingRemoteService.JoinLobby(lobbyId, PlayerTypes.ToProto(playerType), default)
            );
            // Reached only if joining succeeded; after an exception the invitation stays. A player
            // who joins without an invitation causes no event here.
            var others = LobbyInvitesIncoming.FindAll(invite => invite.LobbyId != lobbyId);
            if (others.Count < LobbyInvitesIncoming.Count)
            {
                LobbyInvitesIncoming = others;
                IncomingInvitesChangedEvent.Invoke();
            }
            return lobby;
        });

    public Task LeaveLobby() =>
        ZenkApi.Async(() =>
        {
            ZenkLobby? left;
            lock (_lock)
            {
                // If this throws, the party stays and no event is raised. Otherwise the old party
                // is kept in a local variable, because listeners can no longer get it from the
                // field.
                _matchmakingRemoteService.LeaveLobby(default);
                left = _currentLobby;
                _currentLobby = null;
            }
            LobbyLeftEvent.Invoke(new LobbyLeftEventArgs(left));
        });

    /// <summary>
    /// Nothing changes locally yet. The invitation appears when OnNewPlayerInvitedToLobby arrives,
    /// which also fills LobbyInvitesOutcoming.
    /// </summary>
    public Task InviteMemberToLobby(string playerId) => Invite(playerId, LobbyPlayerType.Member);

    public Task InviteSpectatorToLobby(string playerId) => Invite(playerId, LobbyPlayerType.Spectator);

    /// <summary>The owner can withdraw every invitation, others only their own.</summary>
    public Task RevokeInvitationToLobby(string playerId) =>
        ZenkApi.Async(() =>
        {
            // Ends without a call or an error if the player is neither the owner nor the sender.
            if (!IsLobbyOwner() && !LobbyInvitesOutcoming.Exists(invite => invite.Friend.Id == playerId))
                return;
            _matchmakingRemoteService.RevokePlayerInvitationToLobby(playerId, default);
            // OnRevokeInviteToLobby removes the invitation from the party's lists but not from
            // this one, so it is done here, once the call has returned without an exception.
            LobbyInvitesOutcoming = LobbyInvitesOutcoming.FindAll(invite => invite.Friend.Id != playerId);
            OutcomingInvitesChangedEvent.Invoke();
        });

    public Task RefuseInvitationToLobby(string lobbyId) =>
        ZenkApi.Async(() =>
        {
            // An id without an incoming invitation ends here, without a call or an event.
            if (!LobbyInvitesIncoming.Exists(invite => invite.LobbyId == lobbyId))
                return;
            _matchmakingRemoteService.RefuseInvitationToLobby(lobbyId, default);
            // The list changes only after the call; if that throws, the invitation stays.
            LobbyInvitesIncoming = LobbyInvitesIncoming.FindAll(invite => invite.LobbyId != lobbyId);
            IncomingInvitesChangedEvent.Invoke();
        });

    // The backend ignores actions that only the owner may use.

    public Task KickFromLobbyAsync(string playerId) => ZenkApi.Async(() => KickFromLobby(playerId));

    /// <summary>
    /// Calls the backend on the caller's thread, as SetLobbyType and the two limit setters do. The
    /// variants that return a Task go through ZenkApi.Async.
    /// </summary>
    public void KickFromLobby(string playerId) => AsOwner(() => _matchmakingRemoteService.KickPlayerFromLobby(playerId, default));

    public void SetLobbyType(ZenkLobby.LobbyType type) =>
        AsOwner(() => _matchmakingRemoteService.SetLobbyType(EnumMapper<LobbyType, ZenkLobby.LobbyType>.ToProto(type), default));

    public Task SetLobbyOwner(string playerId) =>
        ZenkApi.Async(() => AsOwner(() => _matchmakingRemoteService.SetLobbyOwner(playerId, default)));

    public void SetLobbyMaxMembers(int maxMembers) => AsOwner(() => _matchmakingRemoteService.SetLobbyMaxMembers(maxMembers, default));

    public void SetLobbyMaxSpectators(int maxSpectators) =>
        AsOwner(() => _matchmakingRemoteService.SetLobbyMaxSpectators(maxSpectators, default));

    public Task SetLobbyJoinableAsync(bool isJoinable) =>
        ZenkApi.Async(() => AsOwner(() => _matchmakingRemoteService.SetLobbyJoinable(isJoinable, default)));

    /// <summary>Changes only these keys. An empty text removes a key.</summary>
    public Task SetLobbyData(IReadOnlyDictionary<string, string> data)
    {
        // Filled before ZenkApi.Async, so that the caller may change its dictionary after this
        // method returns.
        var message = new Dictionary();
        foreach (var (key, value) in data)
            message.Content.Add(key, value);
        return ZenkApi.Async(() => _matchmakingRemoteService.SetLobbyData(message, default));
    }

    public Task SendLobbyChatMsg(string msg) => ZenkApi.Async(() => _matchmakingRemoteService.SendLobbyChatMsg(msg, default));

    /// <summary>Sends the whole party to a room. Null if it has left its room.</summary>
    public Task SetLobbyPhotonGame(ZenkPhotonGame? photonGame) =>
        ZenkApi.Async(() => _matchmakingRemoteService.SetLobbyPhotonGame(PhotonGameMapper.Instance.ToProto(photonGame), default));

    /// <summary>
    /// The role changes locally in OnLobbyPlayerTypeChanged, when the backend's event arrives.
    /// </summary>
    public Task ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType) =>
        ZenkApi.Async(() => _matchmakingRemoteService.ChangeLobbyPlayerType(playerId, PlayerTypes.ToProto(playerType), default));

    /// <summary>
    /// Shared by creating and joining: call asks the backend and returns the mapped party. The
    /// returned object is the one that the service keeps, so later events change it too.
    /// </summary>
    private Task<ZenkLobby> Enter(Func<ZenkLobby> call) =>
        ZenkApi.Async(() =>
        {
            ZenkLobby lobby;
            lock (_lock)
            {
                // Checked under the lock, so that of two calls at the same time the second sees
                // the party of the first and throws.
                if (IsInLobby())
                    throw new AlreadyInLobbyException();
                // If call throws, the field is not assigned and the player stays without a party.
                _currentLobby = lobby = call();
            }
            // Raised after the lock is released, so backend events that waited for the party can
            // be applied meanwhile.
            LobbyJoinedEvent.Invoke(new LobbyJoinedEventArgs(lobby));
            return lobby;
        });

    private Task Invite(string playerId, LobbyPlayerType playerType) =>
        ZenkApi.Async(() => _matchmakingRemoteService.InvitePlayerToLobby(playerId, PlayerTypes.ToProto(playerType), default));

    /// <summary>
    /// Runs call only if the local copy of the party names the player as owner. Otherwise, and
    /// without a party, it does nothing and reports nothing.
    /// </summary>
    private void AsOwner(Action call)
    {
        if (IsLobbyOwner())
            call();
    }
}
