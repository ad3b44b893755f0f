/*
 * Follows a market request through its stages: the create methods hand it in, and separate getters
 * list the requests that are processing, open or closed. Because the work goes on after a create
 * method returns, the string it gives back says nothing about whether a trade took place. Prices
 * must stay below MarketLimits.Price, so 999,999 is the highest whole number allowed.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The market. Requests are processed after the call has returned, and events report the result.</summary>
[RpcService("MarketplaceRemoteService")]
public interface IMarketplaceRemoteService
{
    [Rpc("getMarketplaceSettings")]
    MarketplaceSettings GetMarketplaceSettings(CancellationToken ct);

    /// <summary>
    /// The wire name is singular although the result is an array.
    /// </summary>
    [Rpc("getPlayerProcessingRequest")]
    ProcessingRequest[] GetPlayerProcessingRequests(CancellationToken ct);

    [Rpc("getPlayerOpenRequests")]
    OpenRequest[] GetPlayerOpenRequests(CancellationToken ct);

    [Rpc("getPlayerClosedRequests")]
    ClosedRequest[] GetPlayerClosedRequests(GetClosedRequestsArgs args, CancellationToken ct);

    /// <summary>
    /// The count has its own argument type, so a filter added to GetClosedRequestsArgs must be
    /// added there too, or count and list will disagree.
    /// </summary>
    [Rpc("getPlayerClosedRequestsCount")]
    int GetPlayerClosedRequestsCount(GetClosedRequestsCountArgs args, CancellationToken ct);

    [Rpc("createSaleRequest")]
    string CreateSaleRequest(CreateSaleRequestArgs args, CancellationToken ct);

    [Rpc("createPurchaseRequest")]
    string CreatePurchaseRequest(CreatePurchaseRequestArgs args, CancellationToken ct);

    [Rpc("createPurchaseRequestBySale")]
    string CreatePurchaseRequestBySale(CreatePurchaseBySaleArgs args, CancellationToken ct);

    /// <summary>
    /// A normal return does not yet mean that the request is gone; wait for the event.
    /// </summary>
    [Rpc("cancelRequest")]
    void CancelRequest(CancelRequestArgs args, CancellationToken ct);

    [Rpc("getTrades")]
    Trade[] GetTrades(GetTradesArgs args, CancellationToken ct);

    /// <summary>
    /// Null is a declared result here, so callers must check for it before they read the trade.
    /// </summary>
    [Rpc("getTrade")]
    Trade? GetTrade(GetTradeArgs args, CancellationToken ct);

    [Rpc("getTradeOpenSaleRequests")]
    OpenRequest[] GetTradeOpenSaleRequests(GetTradeOpenSaleRequestsArgs args, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getTradeOpenPurchaseRequests")]
    OpenRequest[] GetTradeOpenPurchaseRequests(GetTradeOpenPurchaseRequestsArgs args, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("createSale")]
    CreateSaleResponse CreateSale(CreateSaleRequest request, CancellationToken ct) => throw new NotImplementedException();
}
