using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a code of the device's game services. On the desktop the game creates this code itself.</summary>
[RpcService("GoogleAuthRemoteService")]
public interface IGoogleAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    GoogleAuthResponse EncryptedAuth(GoogleAuthRequest request, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("auth")]
    GoogleAuthResponse Auth(GoogleAuthRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("protoAuth")]
    string Auth(AuthGoogle auth, CancellationToken ct) => throw new NotImplementedException();
}
