using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Links several sign-in accounts to one player.</summary>
[RpcService("AccountLinkRemoteService")]
public interface IAccountLinkRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("createLinkTicket")]
    string CreateLinkTicket(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getPlayerByTicket")]
    Player GetPlayerByTicket(string ticket, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("linkAccount")]
    void LinkAccount(string ticket, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("unlinkAccount")]
    void UnlinkAccount(string playerId, AuthType authType, CancellationToken ct) => throw new NotImplementedException();
}
