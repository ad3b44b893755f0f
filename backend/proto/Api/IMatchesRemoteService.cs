/*
 * Looks up finished matches one at a time or as lists for a player or a clan, with one request
 * message and one response message per call. New inputs can therefore go into a message without
 * changing a signature here.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The history of finished matches.</summary>
[RpcService("MatchesRemoteService")]
public interface IMatchesRemoteService
{
    /// <summary>
    /// Of the calls for a last match, this one must be implemented; the variants for any player or
    /// a clan below keep a throwing default.
    /// </summary>
    [Rpc("getCurrentPlayerLastMatch")]
    GetCurrentPlayerLastMatchResponse GetCurrentPlayerLastMatch(GetCurrentPlayerLastMatchRequest request, CancellationToken ct);

    [Rpc("getPlayerMatches")]
    GetPlayerMatchesResponse GetPlayerMatches(GetPlayerMatchesRequest request, CancellationToken ct);

    [Rpc("getClanMatches")]
    GetClanMatchesResponse GetClanMatches(GetClanMatchesRequest request, CancellationToken ct);

    [Rpc("getMatch")]
    GetMatchResponse GetMatch(GetMatchRequest request, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getPlayerLastMatch")]
    GetPlayerLastMatchResponse GetPlayerLastMatch(GetPlayerLastMatchRequest request, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getClanLastMatch")]
    GetClanLastMatchResponse GetClanLastMatch(GetClanLastMatchRequest request, CancellationToken ct) => throw new NotImplementedException();
}
