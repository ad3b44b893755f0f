using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Reads and stores clan statistics for the game server.</summary>
[RpcService("GSClanStatsRemoteService")]
public interface IGSClanStatsRemoteService
{
    [Rpc("saveClanStats")]
    GSSaveClanStatsResponse SaveClanStats(GSSaveClanStatsRequest request, CancellationToken ct);

    [Rpc("getClanStats")]
    GSGetClanStatsResponse GetClanStats(GSGetClanStatsRequest request, CancellationToken ct);
}
