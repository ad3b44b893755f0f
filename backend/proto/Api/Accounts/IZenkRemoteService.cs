using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Api;

/// <summary>
/// Subscriptions to topics: a room of the public chat, the market or a single trade. Their events then arrive on this connection.
/// </summary>
[RpcService("ZenkRemoteService")]
public interface IZenkRemoteService
{
    [Rpc("subscribe")]
    void Subscribe(string topic, CancellationToken ct);

    [Rpc("unsubscribe")]
    void Unsubscribe(string topic, CancellationToken ct);
}
