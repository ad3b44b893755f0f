/*
 * Manages a party from creation through invitations and settings to the game that its members
 * enter. Several operations come as overload pairs with separate wire names: the longer signature
 * needs an implementation, and the shorter one only throws. Many calls carry no lobby id, so the
 * implementation has to find the party from the caller. The search for a ranked match has an
 * interface and a service of the same name in the Korvanth.Zenk.Matchmaking.Api namespace, so
 * check the namespace when importing either.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Parties that gather before a match. All members are notified about changes by events.</summary>
[RpcService("MatchmakingRemoteService")]
public interface IMatchmakingRemoteService
{
    /// <summary>
    /// Members and spectators have separate limits. Leaving out maxSpectators still compiles, but
    /// it selects the overload below that throws by default.
    /// </summary>
    [Rpc("createLobbyWithSpectators")]
    Lobby CreateLobby(string name, LobbyType lobbyType, int maxMembers, int maxSpectators, CancellationToken ct);

    /// <summary>
    /// The player type must be given; without it the call binds to the throwing overload for
    /// joinLobby.
    /// </summary>
    [Rpc("joinLobbyAs")]
    Lobby JoinLobby(string lobbyId, LobbyPlayerType playerType, CancellationToken ct);

    [Rpc("leaveLobby")]
    void LeaveLobby(CancellationToken ct);

    [Rpc("invitePlayerToLobbyAs")]
    void InvitePlayerToLobby(string invitedPlayerId, LobbyPlayerType playerType, CancellationToken ct);

    [Rpc("revokePlayerInvitationToLobby")]
    void RevokePlayerInvitationToLobby(string revokedPlayerId, CancellationToken ct);

    /// <summary>
    /// Takes the lobby id, unlike most calls here, because the invited player is not yet in that
    /// party and it cannot be found from their membership.
    /// </summary>
    [Rpc("refuseInvitationToLobby")]
    void RefuseInvitationToLobby(string lobbyId, CancellationToken ct);

    [Rpc("getInvitesToLobby")]
    LobbyInvite[] GetInvitesToLobby(CancellationToken ct);

    [Rpc("kickPlayerFromLobby")]
    void KickPlayerFromLobby(string kickedPlayerId, CancellationToken ct);

    [Rpc("setLobbyOwner")]
    void SetLobbyOwner(string playerId, CancellationToken ct);

    [Rpc("setLobbyType")]
    void SetLobbyType(LobbyType lobbyType, CancellationToken ct);

    [Rpc("setLobbyMaxMembers")]
    void SetLobbyMaxMembers(int maxMembers, CancellationToken ct);

    [Rpc("setLobbyMaxSpectators")]
    void SetLobbyMaxSpectators(int maxSpectators, CancellationToken ct);

    [Rpc("setLobbyJoinable")]
    void SetLobbyJoinable(bool joinable, CancellationToken ct);

    /// <summary>
    /// Changes the type of the player whose id is given. The overload without an id has the similar
    /// wire name changeLobbyPlayerType and throws by default.
    /// </summary>
    [Rpc("changeLobbyOtherPlayerType")]
    void ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType, CancellationToken ct);

    /// <summary>
    /// Dictionary is a message type here, not the generic collection. LobbyKeys names the entries;
    /// those that members set for themselves end with the member's id, so that one member's value
    /// does not replace another's.
    /// </summary>
    [Rpc("setLobbyData")]
    void SetLobbyData(Dictionary data, CancellationToken ct);

    [Rpc("sendLobbyChatMsg")]
    void SendLobbyChatMsg(string message, CancellationToken ct);

    /// <summary>
    /// Null is allowed, so callers can pass no game at all, and an implementation must handle that
    /// case.
    /// </summary>
    [Rpc("setLobbyPhotonGame")]
    void SetLobbyPhotonGame(PhotonGame? photonGame, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("createLobby")]
    Lobby CreateLobby(string name, LobbyType lobbyType, int maxMembers, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("joinLobby")]
    Lobby JoinLobby(string lobbyId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getLobby")]
    Lobby GetLobby(string lobbyId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getLobbyOwner")]
    Player GetLobbyOwner(string lobbyId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getLobbyMembers")]
    Player[] GetLobbyMembers(string lobbyId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("requestLobbyList")]
    Lobby[] RequestLobbyList(LobbyDistanceFilter distanceFilter, Filter[] filters, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("invitePlayerToLobby")]
    void InvitePlayerToLobby(string invitedPlayerId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("setLobbyName")]
    void SetLobbyName(string name, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("changeLobbyPlayerType")]
    void ChangeLobbyPlayerType(LobbyPlayerType playerType, CancellationToken ct) => throw new NotImplementedException();

    /// <summary>
    /// Throws by default, so entries written with SetLobbyData cannot be removed through this call
    /// unless a class implements it.
    /// </summary>
    [Rpc("deleteLobbyData")]
    void DeleteLobbyData(string[] keys, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getLobbyPhotonGame")]
    PhotonGame GetLobbyPhotonGame(string lobbyId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("setLobbyGameServer")]
    void SetLobbyGameServer(string gameServerId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getLobbyGameServer")]
    GameServerDetails GetLobbyGameServer(string lobbyId, CancellationToken ct) => throw new NotImplementedException();

    /// <summary>
    /// The nullable arguments can be left open with null, whereas withPassword always carries true
    /// or false.
    /// </summary>
    [Rpc("requestInternetServerList")]
    GameServer[] RequestInternetServerList(string map, byte? freePlayerSlots, byte? maxPlayers, bool withPassword, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getGameServerPlayers")]
    Player[] GetGameServerPlayers(string gameServerId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getGameServerDetails")]
    GameServerDetails GetGameServerDetails(string gameServerId, CancellationToken ct) => throw new NotImplementedException();
}
