/*
 * Complements IPlayerStatsRemoteService, which covers the current season only, by taking request
 * messages for a chosen season.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Players' statistics of any season.</summary>
[RpcService("SeasonalStatsRemoteService")]
public interface ISeasonalStatsRemoteService
{
    [Rpc("getStatsForSeason")]
    GetPlayerStatsForSeasonResponse GetStatsForSeason(GetStatsForSeasonRequest request, CancellationToken ct);

    /// <summary>
    /// Shares its response type with GetStatsForSeason, so changing that message affects both
    /// calls.
    /// </summary>
    [Rpc("getPlayerStatsForSeason")]
    GetPlayerStatsForSeasonResponse GetPlayerStatsForSeason(GetPlayerStatsForSeasonRequest request, CancellationToken ct);
}
