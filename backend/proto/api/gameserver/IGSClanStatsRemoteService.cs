using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Clan statistics, as the game server reads and stores them.</summary>
[RpcService("GSClanStatsRemoteService")]
public interface IGSClanStatsRemoteService
{
    [Rpc("saveClanStats")]
    GSSaveClanStatsResponse SaveClanStats(GSSaveClanStatsRequest request, CancellationToken ct);

    [Rpc("getClanStats")]
    GSGetClanStatsResponse GetClanStats(GSGetClanStatsRequest request, CancellationToken ct);
}
