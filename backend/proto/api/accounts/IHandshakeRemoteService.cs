using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Binds a fresh connection to the player whose ticket it presents. Every other call needs that.</summary>
[RpcService("HandshakeRemoteService")]
public interface IHandshakeRemoteService
{
    [Rpc("protoHandshake")]
    void Handshake(Handshake handshake, CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("logout")]
    void Logout(CancellationToken ct) => throw new NotImplementedException();
}
