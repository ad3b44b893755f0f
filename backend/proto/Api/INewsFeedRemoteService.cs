using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The news feed.</summary>
[RpcService("NewsFeedRemoteService")]
public interface INewsFeedRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getItems")]
    Item[] GetItems(int from, int count, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("sendNews")]
    void SendNews(string newsFeedItemDefinitionId, CancellationToken ct) => throw new NotImplementedException();
}
