using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The news feed.</summary>
[RpcService("NewsFeedRemoteService")]
public interface INewsFeedRemoteService
{
    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("getItems")]
    Item[] GetItems(int from, int count, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("sendNews")]
    void SendNews(string newsFeedItemDefinitionId, CancellationToken ct) => throw new NotImplementedException();
}
