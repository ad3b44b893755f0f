using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Analytics events.</summary>
[RpcService("AnalyticsRemoteService")]
public interface IAnalyticsRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("event")]
    void Event(UserEvent[] userEvents, CancellationToken ct) => throw new NotImplementedException();
}
