using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;
using MatchGroup = Korvanth.Zenk.Matchmaking.Protobuf.MatchGroup;

namespace Korvanth.Zenk.Api;

/// <summary>Information about the players in a game server's rooms.</summary>
[RpcService("GameServerPlayerRemoteService")]
public interface IGameServerPlayerRemoteService
{
    /// <summary>Returns the owner of this ticket, so that a room does not have to trust the client.</summary>
    [Rpc("authenticatePlayer")]
    Player AuthenticatePlayer(string ticket, CancellationToken ct);

    /// <summary>Returns the match with this id, so that a ranked room only accepts its players.</summary>
    [Rpc("getFoundMatch")]
    MatchGroup? GetFoundMatch(string matchId, CancellationToken ct);

    /// <summary>The player has joined a room, or left it (null).</summary>
    [Rpc("setPhotonGame")]
    void SetPhotonGame(string playerId, PhotonGame? photonGame, CancellationToken ct);
}
