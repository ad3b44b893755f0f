using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Finished matches to look back on.</summary>
[RpcService("MatchesRemoteService")]
public interface IMatchesRemoteService
{
    [Rpc("getCurrentPlayerLastMatch")]
    GetCurrentPlayerLastMatchResponse GetCurrentPlayerLastMatch(GetCurrentPlayerLastMatchRequest request, CancellationToken ct);

    [Rpc("getPlayerMatches")]
    GetPlayerMatchesResponse GetPlayerMatches(GetPlayerMatchesRequest request, CancellationToken ct);

    [Rpc("getClanMatches")]
    GetClanMatchesResponse GetClanMatches(GetClanMatchesRequest request, CancellationToken ct);

    [Rpc("getMatch")]
    GetMatchResponse GetMatch(GetMatchRequest request, CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("getPlayerLastMatch")]
    GetPlayerLastMatchResponse GetPlayerLastMatch(GetPlayerLastMatchRequest request, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getClanLastMatch")]
    GetClanLastMatchResponse GetClanLastMatch(GetClanLastMatchRequest request, CancellationToken ct) => throw new NotImplementedException();
}
