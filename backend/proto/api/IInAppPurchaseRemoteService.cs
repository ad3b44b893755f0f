using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Turns the receipt of a purchase into what was bought. A receipt seen before answers with nothing, since clients repeat the call.</summary>
[RpcService("InAppPurchaseRemoteService")]
public interface IInAppPurchaseRemoteService
{
    [Rpc("confirmGooglePurchase")]
    ExchangeResult ConfirmGooglePurchase(string json, string signature, CancellationToken ct);
}
