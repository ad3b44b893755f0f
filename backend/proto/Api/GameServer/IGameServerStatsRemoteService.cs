using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Reads and stores players' statistics, including the ranked ones, for the game server.</summary>
[RpcService("GameServerStatsRemoteService")]
public interface IGameServerStatsRemoteService
{
    [Rpc("getPlayersStatsV2")]
    GetPlayersStatsResponse GetPlayersStats(GetPlayersStatsRequest request, CancellationToken ct);

    [Rpc("storePlayersStats")]
    void StorePlayersStats(StorePlayersStatsRequest request, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getStats")]
    Stats GetStats(string playerId, string[] apiNames, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getPlayerStats")]
    GetPlayerStatsResponse GetPlayerStats(GetPlayerStatsRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getPlayersStats")]
    StorePlayerStats[] GetPlayersStats(string[] playerIds, string[] apiNames, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("storeStats")]
    void StoreStats(StorePlayerStats[] stats, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("storePlayerStats")]
    void StorePlayerStats(StorePlayerStatsRequest request, CancellationToken ct) => throw new NotImplementedException();
}
