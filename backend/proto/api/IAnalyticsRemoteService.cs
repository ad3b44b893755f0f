using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Counters of what players do.</summary>
[RpcService("AnalyticsRemoteService")]
public interface IAnalyticsRemoteService
{
    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("event")]
    void Event(UserEvent[] userEvents, CancellationToken ct) => throw new NotImplementedException();
}
