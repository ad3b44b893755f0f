using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;
using MatchGroup = Korvanth.Zenk.Matchmaking.Protobuf.MatchGroup;

namespace Korvanth.Zenk.Api;

/// <summary>What a game server asks and tells about the players in its rooms.</summary>
[RpcService("GameServerPlayerRemoteService")]
public interface IGameServerPlayerRemoteService
{
    /// <summary>Returns the player of this ticket, so that a room need not trust the client.</summary>
    [Rpc("authenticatePlayer")]
    Player AuthenticatePlayer(string ticket, CancellationToken ct);

    /// <summary>The match that matchmaking made under this id, so that a ranked room admits its players and nobody else.</summary>
    [Rpc("getFoundMatch")]
    MatchGroup? GetFoundMatch(string matchId, CancellationToken ct);

    /// <summary>The player has entered a room, or left it (null).</summary>
    [Rpc("setPhotonGame")]
    void SetPhotonGame(string playerId, PhotonGame? photonGame, CancellationToken ct);
}
