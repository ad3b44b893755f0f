/*
 * Serves the market calls of the player Me: it checks the arguments, reads lists from the tables
 * request and closed_request, and leaves each change of a request to OrderBook. Creating or
 * cancelling only records the new state and sets a timer there; opening, payment and closing
 * follow later and reach the player as events. The two lists of live requests also report to
 * Readers, which holds back the player's deals while a client loads.
 */
using Korvanth.Zenk.Server.Players;

namespace Korvanth.Zenk.Server.Market;

/// <summary>The market for players.</summary>
internal sealed class MarketplaceService(Backend backend) : Service(backend), IMarketplaceRemoteService
{
    public MarketplaceSettings GetMarketplaceSettings(CancellationToken ct) =>
        new()
        {
            CommissionPercent = (float)Money.Commission,
            MinCommission = Money.ToPrice(Money.SmallestCommission),
            CurrencyId = CurrencyIds.Gold,
            Enabled = true,
        };

    /// <summary>
    /// Requests that are not open are either Creating or Cancelling, so the two-way choice of State
    /// below covers them.
    /// </summary>
    public ProcessingRequest[] GetPlayerProcessingRequests(CancellationToken ct)
    {
        // Once all three parts are read, Readers ends the hold and matching resumes. Without this
        // call the player's deals would wait for its three-second limit.
        Backend.Readers.HasRead(Me, Readers.Part.Processing);
        return
        [
            .. Db.All(
                    $"SELECT {Request.Columns} FROM request r WHERE r.player = {Me} AND r.state != {RequestState.Open} ORDER BY r.created DESC",
                    Request.Read
                )
                .Select(request => new ProcessingRequest
                {
                    Id = request.Id,
                    ItemDefinitionId = request.Definition,
                    Price = Money.ToPrice(request.Cents),
                    CreateDate = request.Created,
                    Type = request.Type,
                    SaleRequestId = request.SaleId,
                    State = request.State == RequestState.Creating ? ProcessingState.Creating : ProcessingState.Cancelling,
                    Quantity = request.Quantity,
                    Properties = { request.Item.Properties },
                }),
        ];
    }

    public OpenRequest[] GetPlayerOpenRequests(CancellationToken ct)
    {
        Backend.Readers.HasRead(Me, Readers.Part.Open);
        return
        [
            .. Db.All(
                    $"SELECT {Request.Columns} FROM request r WHERE r.player = {Me} AND r.state = {RequestState.Open} ORDER BY r.created DESC",
                    Request.Read
                )
                .Select(Backend.OrderBook.Describe),
        ];
    }

    /// <summary>
    /// A filter of 0 lets every row pass, since 0 IN (0, type) is true; any other value must equal
    /// the column. The id settles equal closing times, so that pages neither repeat nor skip rows.
    /// </summary>
    public ClosedRequest[] GetPlayerClosedRequests(GetClosedRequestsArgs args, CancellationToken ct)
    {
        var from = PageStart(args.Page, args.Size);
        return
        [
            .. Db.All(
                $"""
                SELECT record FROM closed_request
                WHERE player = {Me} AND {args.Type} IN (0, type) AND {args.Reason} IN (0, reason)
                ORDER BY closed DESC, id LIMIT {args.Size} OFFSET {from}
                """,
                row => row.Message<ClosedRequest>(0)
            ),
        ];
    }

    /// <summary>
    /// Uses the same filters as GetPlayerClosedRequests and must change with them, or the count
    /// would not fit the pages.
    /// </summary>
    public int GetPlayerClosedRequestsCount(GetClosedRequestsCountArgs args, CancellationToken ct) =>
        (int)
            Db.Long(
                $"SELECT COUNT(*) FROM closed_request WHERE player = {Me} AND {args.Type} IN (0, type) AND {args.Reason} IN (0, reason)"
            );

    public string CreateSaleRequest(CreateSaleRequestArgs args, CancellationToken ct)
    {
        Backend.SlowDown(); // Others are notified of it only after the call.
        var item = Backend.Belongings.Get(Me, args.ItemId);
        var cents = Money.ToCents(args.Price);
        // Something must be left for the seller: 0.01 is refused because the commission is at
        // least one cent, while 0.02 leaves one.
        if (cents <= Money.GetCommission(cents))
            throw Refused.WrongPrice;
        if (
            !Backend.Catalogue.Get(item.ItemDefinitionId).IsTradable
            || item.Properties.TryGetValue(ItemKeys.Temporary, out var isLent) && isLent.BooleanValue
        )
            throw Refused.NotTradable;
        if (item.Properties.ContainsKey(ItemKeys.Charm))
            throw Refused.HasCharm;
        // The request below is for exactly one item, and a deal or a cancellation gives only one
        // back.
        if (item.Quantity != 1)
            throw Refused.WrongQuantity;
        // Comes after all checks, so that a refusal leaves the inventory as it was. From here on
        // the request stands for the item.
        Backend.Belongings.Take(Me, item);
        return Backend.OrderBook.Add(Me, MarketRequestType.SaleRequest, item.ItemDefinitionId, cents, 1, item);
    }

    public string CreatePurchaseRequest(CreatePurchaseRequestArgs args, CancellationToken ct)
    {
        Backend.SlowDown();
        var definition = Backend.Catalogue.Get(args.ItemDefinitionId);
        var cents = Money.ToCents(args.Price);
        // GetCommission(0) is the smallest commission, one cent, so orders start at 0.02 just like
        // sales.
        if (cents <= Money.GetCommission(0))
            throw Refused.WrongPrice;
        if (!definition.IsTradable)
            throw Refused.NotTradable;
        if (args.Quantity is < 1 or > SettingsService.LargestOrder)
            throw Refused.WrongQuantity;
        // One standing order per player and item. The state is not checked, so an order that is
        // being cancelled blocks a new one until its row is gone. Purchases of one particular sale
        // do not count.
        if (
            Db.Any(
                $"SELECT 1 FROM request WHERE player = {Me} AND type = {MarketRequestType.PurchaseRequest} AND definition = {definition.Id} AND sale = ''"
            )
        )
            throw Refused.OrderedAlready;
        // No money is taken or reserved here. OrderBook charges for each item when a deal is made.
        return Backend.OrderBook.Add(Me, MarketRequestType.PurchaseRequest, definition.Id, cents, args.Quantity);
    }

    public string CreatePurchaseRequestBySale(CreatePurchaseBySaleArgs args, CancellationToken ct)
    {
        Backend.SlowDown();
        // The sale can still be sold or cancelled before the purchase is carried out, so OrderBook
        // checks its state again then.
        if (Backend.OrderBook.Find(args.SaleId) is not { IsSale: true, State: RequestState.Open } sale)
            throw Refused.UnknownRequest;
        if (sale.Player == Me)
            throw Refused.OwnRequest;
        return Backend.OrderBook.Add(Me, MarketRequestType.PurchaseRequest, sale.Definition, sale.Cents, 1, saleId: sale.Id);
    }

    public void CancelRequest(CancelRequestArgs args, CancellationToken ct)
    {
        Backend.SlowDown();
        // Another player's request gets the same answer as an unknown one. Requests that are still
        // being created or already being cancelled are refused too.
        if (Backend.OrderBook.Find(args.Id) is not { State: RequestState.Open } request || request.Player != Me)
            throw Refused.UnknownRequest;
        Backend.OrderBook.Cancel(request);
    }

    public Trade[] GetTrades(GetTradesArgs args, CancellationToken ct)
    {
        // The result is dropped; the call is made for the number of ids as a page size, counted
        // before duplicates are removed.
        PageStart(0, args.ItemDefinitionIds.Count);
        return Backend.OrderBook.Summarize([.. args.ItemDefinitionIds.Distinct()]);
    }

    public Trade? GetTrade(GetTradeArgs args, CancellationToken ct) => Backend.OrderBook.Summarize(args.Id);

    /// <summary>
    /// Cheapest first, then oldest, which is also the order in which OrderBook picks sales for
    /// matching.
    /// </summary>
    public OpenRequest[] GetTradeOpenSaleRequests(GetTradeOpenSaleRequestsArgs args, CancellationToken ct)
    {
        var from = PageStart(args.Page, args.Size);
        return
        [
            .. Db.All(
                    $"""
                    SELECT {Request.Columns} FROM request r
                    WHERE r.definition = {args.Id} AND r.state = {RequestState.Open} AND r.type = {MarketRequestType.SaleRequest}
                    ORDER BY r.cents, r.created, r.id LIMIT {args.Size} OFFSET {from}
                    """,
                    Request.Read
                )
                .Select(Backend.OrderBook.Describe),
        ];
    }
}
