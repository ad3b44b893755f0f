using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The handshake of a game server, which uses a key instead of a player's ticket.</summary>
[RpcService("GameServerRemoteService")]
public interface IGameServerRemoteService
{
    [Rpc("serverHandshake")]
    void ServerHandshake(ServerHandshake handshake, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("logout")]
    void Logout(CancellationToken ct) => throw new NotImplementedException();
}
