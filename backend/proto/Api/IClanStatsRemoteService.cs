/*
 * Declares two reads of clan statistics, one for the player's current clan and one for requested
 * clans. Updates arrive through IClanStatsRemoteEventListener.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Statistics of clans and their members.</summary>
[RpcService("ClanStatsRemoteService")]
public interface IClanStatsRemoteService
{
    [Rpc("getCurrentClanStats")]
    GetCurrentClanStatsResponse GetCurrentClanStats(GetCurrentClanStatsRequest request, CancellationToken ct);

    [Rpc("getClanStats")]
    GetClanStatsResponse GetClanStats(GetClanStatsRequest request, CancellationToken ct);
}
