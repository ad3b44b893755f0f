using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a signed Game Center identity.</summary>
[RpcService("GameCenterAuthRemoteService")]
public interface IGameCenterAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    GameCenterAuthResponse EncryptedAuth(GameCenterAuthRequest request, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("auth")]
    GameCenterAuthResponse Auth(GameCenterAuthRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("authLocalized")]
    string Auth(
        string gameId,
        string gameVersion,
        Platform platform,
        string playerId,
        string bundleId,
        string publicKeyUrl,
        byte[] signature,
        byte[] salt,
        long timestamp,
        string defaultName,
        string locale,
        CancellationToken ct
    ) => throw new NotImplementedException();
}
