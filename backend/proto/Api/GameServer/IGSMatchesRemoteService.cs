/*
 * Declares one call with which a game server reports a finished match and gets a response.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Stores finished matches.</summary>
[RpcService("GSMatchesRemoteService")]
public interface IGSMatchesRemoteService
{
    [Rpc("finishMatch")]
    FinishMatchResponse FinishMatch(FinishMatchRequest request, CancellationToken ct);
}
