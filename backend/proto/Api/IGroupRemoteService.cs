using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Groups of friends.</summary>
[RpcService("GroupRemoteService")]
public interface IGroupRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("createGroup")]
    Group CreateGroup(string[] friendIds, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("joinGroup")]
    Group JoinGroup(string groupId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("leaveGroup")]
    void LeaveGroup(string groupId, CancellationToken ct) => throw new NotImplementedException();
}
