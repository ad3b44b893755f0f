using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The handshake of a game server, which has a key in place of a player's ticket.</summary>
[RpcService("GameServerRemoteService")]
public interface IGameServerRemoteService
{
    [Rpc("serverHandshake")]
    void ServerHandshake(ServerHandshake handshake, CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("logout")]
    void Logout(CancellationToken ct) => throw new NotImplementedException();
}
