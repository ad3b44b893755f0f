using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a Facebook login.</summary>
[RpcService("FacebookAuthRemoteService")]
public interface IFacebookAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    FacebookAuthResponse EncryptedAuth(FacebookAuthRequest request, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("auth")]
    FacebookAuthResponse Auth(FacebookAuthRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("protoAuth")]
    string Auth(AuthFacebook auth, CancellationToken ct) => throw new NotImplementedException();
}
