using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a Facebook login.</summary>
[RpcService("FacebookAuthRemoteService")]
public interface IFacebookAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    FacebookAuthResponse EncryptedAuth(FacebookAuthRequest request, CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("auth")]
    FacebookAuthResponse Auth(FacebookAuthRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("protoAuth")]
    string Auth(AuthFacebook auth, CancellationToken ct) => throw new NotImplementedException();
}
