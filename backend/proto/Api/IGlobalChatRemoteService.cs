using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Api;

/// <summary>The public chat. Its topic must be subscribed to first.</summary>
[RpcService("GlobalChatRemoteService")]
public interface IGlobalChatRemoteService
{
    [Rpc("sendGlobalChatMessage")]
    void SendGlobalChatMessage(string topic, string message, CancellationToken ct);
}
