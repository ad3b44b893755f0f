using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Players' statistics of the current season.</summary>
[RpcService("PlayerStatsRemoteService")]
public interface IPlayerStatsRemoteService
{
    [Rpc("getStats")]
    Stats GetStats(CancellationToken ct);

    [Rpc("getPlayerStats")]
    Stats GetPlayerStats(string playerId, CancellationToken ct);

    [Rpc("storeStats")]
    void StoreStats(StorePlayerStat[] storeStats, StoreAchievement[] storeAchievements, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("resetStats")]
    void ResetStats(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getGlobalStats")]
    PlayerStat[] GetGlobalStats(int? historicDays, CancellationToken ct) => throw new NotImplementedException();
}
