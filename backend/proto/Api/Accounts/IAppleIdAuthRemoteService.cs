/*
 * Declares one encrypted call that trades an Apple sign-in request for a response, reached by its
 * attribute names.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with Apple.</summary>
[RpcService("AppleIdAuthRemoteService")]
public interface IAppleIdAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    AppleIdAuthResponse EncryptedAuth(AppleIdAuthRequest request, CancellationToken ct);
}
