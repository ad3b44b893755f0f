/*
 * Declares one encrypted call that trades a Huawei sign-in request for a response, reached by its
 * attribute names.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a Huawei account.</summary>
[RpcService("HuaweiAuthRemoteService")]
public interface IHuaweiAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    HuaweiAuthResponse EncryptedAuth(HuaweiAuthRequest request, CancellationToken ct);
}
