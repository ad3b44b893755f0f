using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking.Api;

/// <summary>Tells the matchmaking service whose connection this is. The ticket is that of the backend.</summary>
[RpcService("HandshakeRemoteService")]
public interface IHandshakeRemoteService
{
    [Rpc("handshake")]
    void Handshake(HandshakeMessage handshake, CancellationToken ct);

    [Rpc("logout")]
    void Logout(CancellationToken ct) => throw new NotImplementedException();
}
