using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Signs in with a plain token. For bots and developers.</summary>
[RpcService("TestAuthRemoteService")]
public interface ITestAuthRemoteService
{
    [Rpc("encryptedAuth", Encryption = true)]
    TestAuthResponse EncryptedAuth(TestAuthRequest request, CancellationToken ct);
}
