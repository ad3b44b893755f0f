using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking.Api;

/// <summary>One search for a ranked match. Every member of a party makes it on a connection of their own.</summary>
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
