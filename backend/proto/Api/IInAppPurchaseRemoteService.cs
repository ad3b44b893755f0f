using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>
/// Exchanges the receipt of a purchase for the items. A repeated receipt returns nothing, because clients repeat the call.
/// </summary>
[RpcService("InAppPurchaseRemoteService")]
public interface IInAppPurchaseRemoteService
{
    [Rpc("confirmGooglePurchase")]
    ExchangeResult ConfirmGooglePurchase(string json, string signature, CancellationToken ct);
}
