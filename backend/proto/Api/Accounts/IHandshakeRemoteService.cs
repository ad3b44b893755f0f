using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Assigns a connection to the owner of a ticket. All other calls require this.</summary>
[RpcService("HandshakeRemoteService")]
public interface IHandshakeRemoteService
{
    [Rpc("protoHandshake")]
    void Handshake(Handshake handshake, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("logout")]
    void Logout(CancellationToken ct) => throw new NotImplementedException();
}
