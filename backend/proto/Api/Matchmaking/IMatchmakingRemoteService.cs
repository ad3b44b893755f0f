using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking.Api;

/// <summary>The search for a ranked match. Every member of a party uses their own connection.</summary>
[RpcService("MatchmakingRemoteService")]
public interface IMatchmakingRemoteService
{
    [Rpc("start")]
    void Start(MatchmakingRequest request, CancellationToken ct);

    [Rpc("confirm")]
    void Confirm(CancellationToken ct);

    [Rpc("cancel")]
    void Cancel(CancellationToken ct);
}
