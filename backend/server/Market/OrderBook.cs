/*
 * Moves requests through their states in the table request: Creating, Open and, if the player
 * gives up, Cancelling, until Close deletes the row or lowers its quantity and writes a record to
 * closed_request. Add and Cancel only store a state and set a timer; Open and FinishCancelling do
 * the work when it fires. Open leads to Buy if a purchase names its sale, otherwise to Match,
 * which makes deals until no pair is left. Players held by Readers are left out: their timers are
 * set again, and MatchAll catches up on their deals afterwards.
 */
namespace Korvanth.Zenk.Server.Market;

/// <summary>
/// Matches offers and orders on the market. Requests open shortly after the call that has created them, because clients wait for this event
/// after the answer. Deals use the price of the older request, one item at a time.
/// </summary>
internal sealed class OrderBook(Backend backend) : Service(backend)
{
    /// <summary>The history of each player. Pages of a longer one would take all players' time.</summary>
    private const int KeptClosed = 1000;

    /// <summary>
    /// Also the pause between attempts while a player is held by Readers.
    /// </summary>
    private static readonly TimeSpan _delay = TimeSpan.FromMilliseconds(300);

    /// <summary>
    /// Checks nothing and takes neither money nor items. Whoever sells a player's item must take it
    /// from the inventory first, or it would exist twice. The returned id belongs to a request that
    /// is not open yet.
    /// </summary>
    public string Add(
        string player,
        MarketRequestType type,
        int definition,
        long cents,
        int quantity,
        PlayerInventoryItem? item = null,
        string saleId = ""
    )
    {
        var id = Guid.NewGuid().ToString("N");
        // Only the properties are kept, not the item's id. Give later makes an item from the
        // definition and these.
        var carried = new PlayerInventoryItem { Properties = { item?.Properties ?? [] } };
        Db.Execute(
            $"""
            INSERT INTO request VALUES
            ({id}, {player}, {type}, {definition}, {cents}, {Now}, {quantity}, {carried}, {RequestState.Creating}, {saleId})
            """
        );
        // Captures only the id, so that Open reads the row as it is by then.
        Backend.After(_delay, () => Open(id));
        return id;
    }

    /// <summary>
    /// Expects an open request. The new state hides it from FindPair at once, so a sale cannot be
    /// sold while its item is on the way back.
    /// </summary>
    public void Cancel(Request request)
    {
        Db.Execute($"UPDATE request SET state = {RequestState.Cancelling} WHERE id = {request.Id}");
        Backend.After(_delay, () => FinishCancelling(request.Id));
    }

    /// <summary>After a restart all requests can be matched again.</summary>
    public void Resume()
    {
        // Timers are lost with the process, so requests caught between two states are finished
        // here without the delay.
        foreach (var request in Db.All($"SELECT {Request.Columns} FROM request r WHERE r.state != {RequestState.Open}", Request.Read))
            if (request.State == RequestState.Creating)
                Open(request.Id);
            else
                FinishCancelling(request.Id);
    }

    /// <summary>
    /// Null for an unknown id and also for a finished request, because Close deletes its row. The
    /// delayed steps rely on this to notice that they have nothing left to do.
    /// </summary>
    public Request? Find(string id) => Db.First($"SELECT {Request.Columns} FROM request r WHERE r.id = {id}", Request.Read);

    /// <summary>Null for a kind that nobody sells or wants.</summary>
    public Trade? Summarize(int definition) => Summarize([definition]).FirstOrDefault();

    /// <summary>Leaves out what nobody sells or wants. All kinds together take one look through the index.</summary>
    public Trade[] Summarize(IReadOnlyCollection<int> definitions) =>
        [
            .. Db.All(
                $"""
                SELECT definition, SUM(type = {MarketRequestType.SaleRequest}), SUM(type = {MarketRequestType.PurchaseRequest}),
                    MIN(CASE type WHEN {MarketRequestType.SaleRequest} THEN cents END), MAX(CASE type WHEN {MarketRequestType.PurchaseRequest} THEN cents END)
                FROM request WHERE definition IN {definitions} AND state = {RequestState.Open} GROUP BY definition
                """,
                row => new Trade
                {
                    Id = row.Int(0),
                    SalesCount = row.Int(1),
                    PurchasesCount = row.Int(2),
                    SalesPrice = Money.ToPrice(row.Long(3)),
                    PurchasesPrice = Money.ToPrice(row.Long(4)),
                }
            ),
        ];

    /// <summary>
    /// The price is for one item, and the quantity is what was left when the request was read. The
    /// state is not included.
    /// </summary>
    public OpenRequest Describe(Request request) =>
        new()
        {
            Id = request.Id,
            Creator = Backend.Players.Get(request.Player),
            ItemDefinitionId = request.Definition,
            Price = Money.ToPrice(request.Cents),
            CreateDate = request.Created,
            Type = request.Type,
            Quantity = request.Quantity,
            Properties = { request.Item.Properties },
        };

    /// <summary>Completes the deals that have waited for this player.</summary>
    public void MatchAll(string player)
    {
        // Readers removes the player before calling this; otherwise FindPair would still skip the
        // player's requests.
        var definitions = Db.All(
            $"SELECT DISTINCT definition FROM request WHERE player = {player} AND state = {RequestState.Open}",
            row => row.Int(0)
        );
        foreach (var definition in definitions)
            Match(definition);
    }

    private void Open(string id)
    {
        // Does nothing if the request is gone or has already left Creating, so a repeated call is
        // harmless.
        if (Find(id) is not { State: RequestState.Creating } request)
            return;
        var wanted = request.SaleId.Length > 0 ? Find(request.SaleId) : null;
        // A purchase of a certain sale deals at once, so its seller must not be loading either.
        // Other requests depend only on their own player here, as FindPair leaves out held
        // partners.
        if (Backend.Readers.Contains(request.Player) || wanted != null && Backend.Readers.Contains(wanted.Player))
        {
            Backend.After(_delay, () => Open(id));
            return;
        }
        // Such a purchase never becomes Open: it is completed or closed right away and cannot be
        // matched with other offers.
        if (request.SaleId.Length > 0)
        {
            Buy(request, wanted);
            return;
        }
        Db.Execute($"UPDATE request SET state = {RequestState.Open} WHERE id = {id}");
        var opened = Describe(request);
        // The opening is announced before Match runs, because Match may close the request
        // immediately and clients would hear of the closing first.
        To<IMarketplaceRemoteEventListener>(request.Player).OnPlayerRequestOpened(new OnPlayerRequestOpenedEvent { Request = opened });
        TellWatchers(request.Definition).OnTradeRequestOpened(new OnTradeRequestOpenedEvent { Request = opened });
        TellTrade(request.Definition);
        Match(request.Definition);
    }

    /// <summary>
    /// Ends because each round uses something up: a deal takes one item from both requests, and a
    /// buyer without funds loses the whole order. An order for 3 against three single sales takes
    /// three rounds.
    /// </summary>
    private void Match(int definition)
    {
        // The pattern does not match null, which ends the loop.
        while (FindPair(definition) is var (sale, order))
        {
            // With a sale at 500 and an order at 700 cents, the deal costs 500 if the sale is
            // older or equally old, and 700 if the order is.
            var cents = sale.Created <= order.Created ? sale.Cents : order.Cents;
            if (Backend.Belongings.TryPay(order.Player, CurrencyIds.Gold, cents))
                Deal(sale, order, cents);
            else
                Close(order, order.Quantity, ClosingReason.NotEnoughFunds, order.Cents);
        }
    }

    // Returns the cheapest offer and the highest order, the older first. Players cannot trade with themselves.
    private (Request Sale, Request Order)? FindPair(int definition)
    {
        // The sale is chosen first, then the best order for it. With sales at 300 and 400 and
        // orders at 350 and 500, the pair is 300 and 500; the order at 350 then stays open, as it
        // does not reach 400.
        var ids = Db.First(
            $"""
            SELECT s.id, o.id FROM request s JOIN request o ON o.definition = s.definition AND o.cents >= s.cents AND o.player != s.player
            WHERE s.definition = {definition} AND s.state = {RequestState.Open} AND o.state = {RequestState.Open}
            AND s.type = {MarketRequestType.SaleRequest} AND o.type = {MarketRequestType.PurchaseRequest}
            AND s.player NOT IN {Backend.Readers.All} AND o.player NOT IN {Backend.Readers.All}
            ORDER BY s.cents, s.created, o.cents DESC, o.created LIMIT 1
            """,
            row => (Sale: row.Text(0), Order: row.Text(1))
        );
        // Without a row the tuple holds nulls. Both requests are read again in full, so each round
        // of Match sees current quantities.
        return ids.Sale == null ? null : (Find(ids.Sale)!, Find(ids.Order)!);
    }

    /// <summary>
    /// The sale may have been sold or cancelled during the delay, so its state decides first and
    /// money is taken only for an open one. The purchase was made for a single item, so closing 1
    /// removes it.
    /// </summary>
    private void Buy(Request purchase, Request? sale)
    {
        if (sale is not { State: RequestState.Open })
            Close(purchase, 1, ClosingReason.SaleRequestNotFound, purchase.Cents);
        else if (Backend.Belongings.TryPay(purchase.Player, CurrencyIds.Gold, sale.Cents))
            Deal(sale, purchase, sale.Cents);
        else
            Close(purchase, 1, ClosingReason.NotEnoughFunds, purchase.Cents);
    }

    /// <summary>
    /// The buyer must have paid already; this only hands out the proceeds and the item. Of 250
    /// cents the commission is 25 and the seller gets 225. Halves round to even: of 25 cents it is
    /// 2, not 3.
    /// </summary>
    private void Deal(Request sale, Request order, long cents)
    {
        var net = cents - Money.GetCommission(cents);
        Backend.Belongings.Earn(sale.Player, CurrencyIds.Gold, net);
        var item = Backend.Belongings.Give(order.Player, sale.Definition, like: sale.Item);
        // The seller's record shows the net amount, while watchers see the full price through
        // paid. The buyer's record shows the full price and its event carries the new item.
        Close(sale, 1, ClosingReason.SuccessTransaction, net, order, paid: cents);
        Close(order, 1, ClosingReason.SuccessTransaction, cents, sale, item);
    }

    private void FinishCancelling(string id)
    {
        if (Find(id) is not { State: RequestState.Cancelling } request)
            return;
        // The item must not come back while the client loads its inventory, so this tries again
        // later.
        if (Backend.Readers.Contains(request.Player))
        {
            Backend.After(_delay, () => FinishCancelling(id));
            return;
        }
        // Only sales give something back, since orders never had money set aside.
        var item = request.IsSale ? Backend.Belongings.Give(request.Player, request.Definition, like: request.Item) : null;
        Close(request, request.Quantity, ClosingReason.Cancelled, request.Cents, item: item);
    }

    /// <param name="cents">The change of the player's balance.</param>
    /// <param name="paid">The price that other players see, if it differs.</param>
    private void Close(
        Request request,
        int quantity,
        ClosingReason reason,
        long cents,
        Request? partner = null,
        PlayerInventoryItem? item = null,
        long? paid = null
    )
    {
        // A partly filled order keeps its row: after one deal an order for 3 stays with 2. Closing
        // all that is left deletes it.
        if (request.Quantity > quantity)
            Db.Execute($"UPDATE request SET quantity = quantity - {quantity} WHERE id = {request.Id}");
        else
            Db.Execute($"DELETE FROM request WHERE id = {request.Id}");

        // Gets an id of its own because one order can close in several parts, which share
        // OriginId. The properties are those of the sold item on both sides; an order closed
        // without a partner has none.
        var closed = new ClosedRequest
        {
            Id = Guid.NewGuid().ToString("N"),
            OriginId = request.Id,
            Creator = Backend.Players.Get(request.Player),
            ItemDefinitionId = request.Definition,
            Price = Money.ToPrice(cents),
            CreateDate = request.Created,
            CloseDate = Now,
            Type = request.Type,
            Reason = reason,
            Quantity = quantity,
            Partner = partner == null ? null : Backend.Players.Get(partner.Player),
            PartnerRequestId = partner?.Id ?? "",
            Properties = { (request.IsSale ? request : partner)?.Item.Properties ?? [] },
        };
        // Player, time, type and reason are stored beside the full record, so that the history can
        // be filtered and sorted by them.
        Db.Execute($"INSERT INTO closed_request VALUES ({closed.Id}, {request.Player}, {Now}, {request.Type}, {reason}, {closed})");
        // The offset picks the newest record after the first 1000, and only strictly older ones
        // are deleted. With 1000 or fewer the inner query yields NULL, the comparison is never
        // true and nothing is deleted.
        Db.Execute(
            $"""
            DELETE FROM closed_request WHERE player = {request.Player} AND closed <
            (SELECT closed FROM closed_request WHERE player = {request.Player} ORDER BY closed DESC LIMIT 1 OFFSET {KeptClosed})
            """
        );
        To<IMarketplaceRemoteEventListener>(request.Player)
            .OnPlayerRequestClosed(new OnPlayerRequestClosedEvent { Request = closed, Item = item });
        if (paid != null)
        {
            // A copy, so that the message already passed on for the player keeps the player's own
            // amount.
            closed = closed.Clone();
            closed.Price = Money.ToPrice(paid.Value);
        }
        // A deal closes two requests. Other players are only notified about the sale, so that they see a single deal.
        if (request.IsSale || reason != ClosingReason.SuccessTransaction)
            TellWatchers(request.Definition).OnTradeRequestClosed(new OnTradeRequestClosedEvent { Request = closed });
        // Must follow the change of the row above, as the summary is computed from the table.
        TellTrade(request.Definition);
    }

    private IMarketplaceRemoteEventListener TellWatchers(int definition) =>
        Backend.Pushes.To<IMarketplaceRemoteEventListener>(Backend.Sessions.Subscribers(Topics.Trade + definition));

    /// <summary>
    /// Reaches those who follow the whole market as well as those who follow this item. When its
    /// last open request is gone, Summarize gives null and a Trade with only the id is sent, so
    /// that clients clear the old numbers.
    /// </summary>
    private void TellTrade(int definition) =>
        Backend
            .Pushes.To<IMarketplaceRemoteEventListener>(Backend.Sessions.Subscribers(Topics.Trades, Topics.Trade + definition))
            .OnTradeUpdated(new OnTradeUpdatedEvent { Trade = Summarize(definition) ?? new Trade { Id = definition } });
}
