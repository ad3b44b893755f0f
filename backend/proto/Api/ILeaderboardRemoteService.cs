/*
 * Describes leaderboard and rank lookups, yet every method has a throwing body, so a class can
 * implement the interface without writing any of them. A call through the interface then ends in
 * NotImplementedException until the class supplies its own version. Two wire names spell
 * LeaderBoard with a capital B, unlike the C# names.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Ranks of players and clans.</summary>
[RpcService("LeaderboardRemoteService")]
public interface ILeaderboardRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getPlayerLeaderBoard")]
    GetPlayerLeaderboardResponse GetPlayerLeaderboard(GetPlayerLeaderboardRequest request, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getPlayerRank")]
    GetPlayerRankResponse GetPlayerRank(GetPlayerRankRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getClanLeaderBoard")]
    GetClanLeaderboardResponse GetClanLeaderboard(GetClanLeaderboardRequest request, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getClanRank")]
    GetClanRankResponse GetClanRank(GetClanRankRequest request, CancellationToken ct) => throw new NotImplementedException();
}
