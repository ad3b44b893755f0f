using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a code of the device's game services. On the desktop our own account provider makes that code.</summary>
[RpcService("GoogleAuthRemoteService")]
public interface IGoogleAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    GoogleAuthResponse EncryptedAuth(GoogleAuthRequest request, CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("auth")]
    GoogleAuthResponse Auth(GoogleAuthRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("protoAuth")]
    string Auth(AuthGoogle auth, CancellationToken ct) => throw new NotImplementedException();
}
