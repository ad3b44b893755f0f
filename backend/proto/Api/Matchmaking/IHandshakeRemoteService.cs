using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking.Api;

/// <summary>Identifies the player for the matchmaking service, with the ticket of the backend.</summary>
[RpcService("HandshakeRemoteService")]
public interface IHandshakeRemoteService
{
    [Rpc("handshake")]
    void Handshake(HandshakeMessage handshake, CancellationToken ct);

    [Rpc("logout")]
    void Logout(CancellationToken ct) => throw new NotImplementedException();
}
