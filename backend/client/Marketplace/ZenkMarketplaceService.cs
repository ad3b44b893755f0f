/*
 * Keeps the player's own market requests in two tables, processing and open, and moves them along
 * as the backend answers calls and sends events. The create and cancel methods call the backend
 * under a lock, then store a processing entry and raise an event. The nested listener later moves
 * that entry to the open table, or settles items and currency and counts the request down when it
 * closes. Load must run before PostLoad, which sets the creators, and before a trade is settled,
 * which needs Settings. Queries about the trades of all players go to the backend and leave the
 * tables alone.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Marketplace.Events;
using Korvanth.Zenk.Marketplace.Exceptions;
using Korvanth.Zenk.Marketplace.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;
using ProcessingState = Korvanth.Zenk.Marketplace.ZenkMarketplaceProcessingRequest.ProcessingState;

namespace Korvanth.Zenk.Marketplace;

/// <summary>
/// The player's own requests on the market, and access to those of all players. A request is first processed, then open. It ends with an
/// event that contains what the player has received and paid.
/// </summary>
public sealed class ZenkMarketplaceService : ZenkService<ZenkMarketplaceService>
{
    private const string TradesTopic = Topics.Trades;

    /// <summary>
    /// Raised by CreateProcessingRequest for new requests and for cancellations; State tells them
    /// apart. The methods of this class still hold the lock at that moment.
    /// </summary>
    public readonly ZenkEvent<NewProcessingRequestEventArgs> NewProcessingRequestEvent = new();
    /// <summary>
    /// Raised after the request has moved from the processing to the open table and the lock is
    /// released.
    /// </summary>
    public readonly ZenkEvent<PlayerRequestOpenedEventArgs> PlayerRequestOpenedEvent = new();
    /// <summary>
    /// Raised after the inventory and the tables have been updated, once for each closing, so a
    /// request for several items can raise it more than once.
    /// </summary>
    public readonly ZenkEvent<PlayerRequestClosedEventArgs> PlayerRequestClosedEvent = new();
    /// <summary>
    /// The three trade events only pass on what the backend reports; they do not change the tables.
    /// </summary>
    public readonly ZenkEvent<TradeUpdatedEventArgs> TradeUpdatedEvent = new();
    public readonly ZenkEvent<TradeRequestOpenedEventArgs> TradeRequestOpenedEvent = new();
    public readonly ZenkEvent<TradeRequestClosedEventArgs> TradeRequestClosedEvent = new();

    /// <summary>
    /// Its calls return the answer itself, not a task, so most public methods run them inside
    /// ZenkApi.Async.
    /// </summary>
    private readonly MarketplaceRemoteService _marketPlaceRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly MarketPlaceRemoteEventListener _remoteEventListener;

    /// <summary>
    /// Both tables are keyed by RequestId. While an open request is being cancelled, its id is in
    /// both: the open entry here remains valid until the backend reports the closing.
    /// </summary>
    private readonly ConcurrentDictionary<string, ZenkMarketplaceProcessingRequest> _processingRequests = new();
    private readonly ConcurrentDictionary<string, ZenkMarketplaceOpenRequest> _openRequests = new();

    // Held from a call until its answer is applied, because the event about a new request may arrive before the answer. Screens read the
    // tables without it.
    private readonly Lock _lock = new();

    /// <summary>
    /// The listener needs a reference to this service, which a field initializer cannot use.
    /// </summary>
    public ZenkMarketplaceService() => _remoteEventListener = new MarketPlaceRemoteEventListener(this);

    /// <summary>Null until the first sign-in.</summary>
    public ZenkMarketplaceSettings? Settings { get; set; }

    public override void Load()
    {
        // Emptied first, so that nothing from an earlier load remains if the market is disabled or
        // a call below fails.
        _processingRequests.Clear();
        _openRequests.Clear();
        Settings = MarketplaceSettingsMapper.Instance.ToOriginal(_marketPlaceRemoteService.GetMarketplaceSettings(default));
        // A disabled market leaves both tables empty, and the requests are not asked for.
        if (!Settings.Enabled)
            return;
        var processing = _marketPlaceRemoteService.GetPlayerProcessingRequests(default) ?? [];
        var open = _marketPlaceRemoteService.GetPlayerOpenRequests(default) ?? [];
        // The mappers below look up a definition for each request, so the definitions must be
        // there before the mapping starts.
        ZenkInventoryService.Instance!.WaitForDefinitions();
        // The indexer overwrites an entry with the same id, whereas Add throws.
        foreach (var request in MarketplaceProcessingRequestMapper.Instance.ToOriginalList(processing))
            _processingRequests[request.RequestId] = request;
        foreach (var request in MarketplaceOpenRequestMapper.Instance.ToOriginalList(open))
            _openRequests[request.RequestId] = request;
    }

    public override void PostLoad()
    {
        // Processing messages carry no creator, and open ones may lack it. All entries here are
        // the player's own, so the local player is set on both kinds.
        foreach (var request in _processingRequests.Values.Concat<ZenkMarketplaceRequest>(_openRequests.Values))
            request.Creator = Me;
    }

    public override void Unload()
    {
        // Settings keeps its last value; only the requests are dropped.
        _processingRequests.Clear();
        _openRequests.Clear();
    }

    protected override object[] Listeners => [_remoteEventListener];

    /// <summary>
    /// One topic for the trades as a whole; SubscribeToTrade uses a separate topic for each trade.
    /// </summary>
    public Task SubscribeToTrades() => ZenkPlayerApi.Instance.Subscribe(TradesTopic);

    public Task UnsubscribeFromTrades() => ZenkPlayerApi.Instance.Unsubscribe(TradesTopic);

    /// <summary>
    /// The trade id is the item definition id, as in GetTrade.
    /// </summary>
    public Task SubscribeToTrade(int tradeId) => ZenkPlayerApi.Instance.Subscribe(TopicOf(tradeId));

    public Task UnsubscribeFromTrade(int tradeId) => ZenkPlayerApi.Instance.Unsubscribe(TopicOf(tradeId));

    /// <summary>Offers an item for sale. It leaves the inventory at once.</summary>
    public Task<string> CreateSaleRequest(int inventoryItemId, float price) =>
        ZenkApi.Async(() =>
        {
            var inventory = ZenkInventoryService.Instance!;
            // Read before the call, because the definition and properties are still needed after
            // the item is consumed below.
            var item = inventory.GetInventoryItem(inventoryItemId);
            var args = new CreateSaleRequestArgs { ItemId = inventoryItemId, Price = price };
            // OnPlayerRequestOpened takes the same lock. Without it, that event could look for the
            // processing entry before it exists, and the entry added afterwards would never be
            // moved.
            lock (_lock)
            {
                // The backend answers with the id of the new request. If the call throws, neither
                // the inventory nor the tables have changed.
                var request = New(_marketPlaceRemoteService.CreateSaleRequest(args, default), item.Definition!, price);
                request.Type = ZenkMarketplaceRequestType.Sale;
                request.ItemProperties = item.ItemProperties;
                Logger.Debug("CreateSaleRequest " + request.RequestId);
                // The item is taken out here, at creation. Settle therefore only adds currency
                // when the sale succeeds, and gives the item back when it is cancelled.
                var ops = inventory.CreateInventoryOps();
                ops.ConsumeItem(inventoryItemId, 1);
                ops.Apply();
                CreateProcessingRequest(request);
                return request.RequestId;
            }
        });

    /// <summary>Buys this item.</summary>
    public Task<string> CreatePurchaseRequestBySale(ZenkMarketplaceOpenRequest saleRequest) =>
        ZenkApi.Async(() =>
        {
            // Checked before the backend is called, so a wrong kind of request has no effect.
            if (saleRequest.IsPurchaseRequest)
                throw new MarketplaceException("Expect sale request, actual is purchase request");
            var args = new CreatePurchaseBySaleArgs { SaleId = saleRequest.RequestId };
            lock (_lock)
            {
                var id = _marketPlaceRemoteService.CreatePurchaseRequestBySale(args, default);
                var request = New(id, saleRequest.Definition!, saleRequest.Price);
                request.Type = ZenkMarketplaceRequestType.Purchase;
                // An offer is for a single item, so one closing of quantity 1 brings this to 0 and
                // removes the entry.
                request.Quantity = 1;
                request.BySaleRequestId = saleRequest.RequestId;
                CreateProcessingRequest(request);
                return id;
            }
        });

    /// <summary>Offers to buy items of a kind for this price.</summary>
    public Task<string> CreatePurchaseRequest(int itemDefinitionId, float price, int quantity) =>
        ZenkApi.Async(() =>
        {
            // Looked up before the call, because New copies the id and the definition from it.
            var definition = ZenkInventoryService.Instance!.GetInventoryItemDefinition(itemDefinitionId);
            var args = new CreatePurchaseRequestArgs
            {
                ItemDefinitionId = itemDefinitionId,
                Price = price,
                Quantity = quantity,
            };
            lock (_lock)
            {
                // No currency is taken at this point; Settle removes it when a purchase succeeds.
                var request = New(_marketPlaceRemoteService.CreatePurchaseRequest(args, default), definition, price);
                request.Type = ZenkMarketplaceRequestType.Purchase;
                request.Quantity = quantity;
                CreateProcessingRequest(request);
                return request.RequestId;
            }
        });

    /// <summary>Cancels an open request. It remains open until an event reports that it is closed.</summary>
    public Task CancelRequest(string requestId) =>
        ZenkApi.Async(() =>
        {
            // Only the player's own open requests can be cancelled. One that is still processing
            // is not in this table, so it throws.
            if (!_openRequests.TryGetValue(requestId, out var open))
                throw new MarketplaceException($"OpenRequest with id {requestId} not found");
            lock (_lock)
            {
                _marketPlaceRemoteService.CancelRequest(new CancelRequestArgs { Id = requestId }, default);
                // A second object with the same id, which leaves the open entry untouched. Its
                // CreateDate is the time of the cancellation, not that of the original request.
                var request = New(requestId, open.Definition!, open.Price);
                (request.Type, request.Quantity, request.ItemProperties) = (open.Type, open.Quantity, open.ItemProperties);
                // Must be set, because the default value 0 means Creating.
                request.State = ProcessingState.Cancelling;
                CreateProcessingRequest(request);
            }
        });

    /// <summary>Returns the number of closed requests. "None" includes all types or all reasons.</summary>
    public Task<int> GetClosedRequestsCount(ZenkMarketplaceRequestType type, ZenkMarketplaceClosingReason reason) =>
        ZenkApi.Async(() =>
        {
            var args = new GetClosedRequestsCountArgs();
            // None has no counterpart in the message, and ToProto would throw for it. An unset
            // field means no filter.
            if (type != ZenkMarketplaceRequestType.None)
                args.Type = MarketplaceRequestTypeMapper.ToProto(type);
            if (reason != ZenkMarketplaceClosingReason.None)
                args.Reason = MarketplaceClosingReasonMapper.ToProto(reason);
            return _marketPlaceRemoteService.GetPlayerClosedRequestsCount(args, default);
        });

    /// <inheritdoc cref="GetClosedRequestsCount"/>
    public Task<ZenkMarketplaceClosedRequest[]> GetClosedRequestsAsync(
        ZenkMarketplaceRequestType type,
        ZenkMarketplaceClosingReason reason,
        int page,
        int size
    ) =>
        ZenkApi.Async(() =>
        {
            var args = new GetClosedRequestsArgs { Page = page, Size = size };
            if (type != ZenkMarketplaceRequestType.None)
                args.Type = MarketplaceRequestTypeMapper.ToProto(type);
            if (reason != ZenkMarketplaceClosingReason.None)
                args.Reason = MarketplaceClosingReasonMapper.ToProto(reason);
            // A null answer becomes an empty array, so callers need no null check.
            return MarketplaceClosedRequestMapper.Instance.ToOriginalArray(
                _marketPlaceRemoteService.GetPlayerClosedRequests(args, default) ?? []
            );
        });

    /// <summary>
    /// Offers of all players for one kind of item. The token goes to the remote call, so a caller
    /// can abandon a page it no longer needs.
    /// </summary>
    public Task<ZenkMarketplaceOpenRequest[]> GetTradeOpenSaleRequestsAsync(
        int itemDefinitionId,
        int page,
        int size,
        CancellationToken token
    ) =>
        ZenkApi.Async(() =>
        {
            var args = new GetTradeOpenSaleRequestsArgs
            {
                Id = itemDefinitionId,
                Page = page,
                Size = size,
            };
            return MarketplaceOpenRequestMapper.Instance.ToOriginalArray(
                _marketPlaceRemoteService.GetTradeOpenSaleRequests(args, token) ?? []
            );
        });

    public Task<ZenkMarketplaceTrade> GetTradeAsync(int itemDefinitionId) => ZenkApi.Async(() => GetTrade(itemDefinitionId));

    /// <summary>
    /// Calls the backend on the caller's thread; GetTradeAsync is the variant for callers that must
    /// not block. A null answer gives an empty trade instead of null.
    /// </summary>
    public ZenkMarketplaceTrade GetTrade(int itemDefinitionId) =>
        _marketPlaceRemoteService.GetTrade(new GetTradeArgs { Id = itemDefinitionId }, default) is { } trade
            ? MarketplaceTradeMapper.Instance.ToOriginal(trade)
            : GetEmptyTrade(itemDefinitionId);

    /// <summary>One for each id. Trades without requests come last.</summary>
    public ZenkMarketplaceTrade[] GetTrades(int[] itemDefinitionIds)
    {
        var args = new GetTradesArgs { ItemDefinitionIds = { itemDefinitionIds } };
        var trades = MarketplaceTradeMapper.Instance.ToOriginalList(_marketPlaceRemoteService.GetTrades(args, default) ?? []);
        // A copy, so that the caller's array is not changed by the removals.
        var missing = itemDefinitionIds.ToList();
        trades.ForEach(trade => missing.Remove(trade.ItemDefinitionId));
        // For the ids 7, 8 and 9 with an answer only for 8, the result is 8, 7, 9. Match the
        // entries by id, not by position.
        return [.. trades, .. missing.Select(GetEmptyTrade)];
    }

    /// <summary>
    /// Sets only the id and the definition, so the definitions must be loaded.
    /// </summary>
    public static ZenkMarketplaceTrade GetEmptyTrade(int id) =>
        new(id) { Definition = ZenkInventoryService.Instance!.GetInventoryItemDefinition(id) };

    // The player's own requests, the latest first.

    public ZenkMarketplaceProcessingRequest[] GetProcessingRequests(ZenkMarketplaceRequestType type) =>
        NewestFirst(_processingRequests.Values, request => request.Type == type);

    /// <summary>
    /// Values of a ConcurrentDictionary is a snapshot, so this works without the lock while events
    /// change the table.
    /// </summary>
    public ZenkMarketplaceOpenRequest[] GetOpenRequests(ZenkMarketplaceRequestType type) =>
        NewestFirst(_openRequests.Values, request => request.Type == type);

    public ZenkMarketplaceOpenRequest[] GetOpenSaleRequests(int itemDefinitionId) =>
        NewestFirst(_openRequests.Values, request => request.IsSaleRequest && request.ItemDefinitionId == itemDefinitionId);

    /// <summary>
    /// Does not look at State, so a purchase that is being cancelled also counts. Returns null if
    /// there is none; with several, which one comes first is not defined.
    /// </summary>
    public ZenkMarketplaceProcessingRequest? GetProcessingPurchaseRequest(int itemDefinitionId) =>
        _processingRequests.Values.FirstOrDefault(request => request.IsPurchaseRequest && request.ItemDefinitionId == itemDefinitionId);

    public ZenkMarketplaceOpenRequest? GetOpenPurchaseRequest(int itemDefinitionId) =>
        _openRequests.Values.FirstOrDefault(request => request.IsPurchaseRequest && request.ItemDefinitionId == itemDefinitionId);

    public void CreateProcessingRequest(ZenkMarketplaceProcessingRequest request)
    {
        // Throws for an id that is already processing, and then no event is raised.
        Add(_processingRequests, request);
        NewProcessingRequestEvent.Invoke(new NewProcessingRequestEventArgs(request));
    }

    private static ZenkPlayer? Me => ZenkPlayerService.Instance!.Player;

    /// <summary>
    /// The invariant culture keeps the topic the same whatever the player's language settings are.
    /// </summary>
    private static string TopicOf(int tradeId) => Topics.Trade + tradeId.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The array is new, but its elements are the objects in the table, so a later CountDown shows
    /// in them.
    /// </summary>
    private static T[] NewestFirst<T>(IEnumerable<T> requests, Func<T, bool> filter)
        where T : ZenkMarketplaceRequest => [.. requests.Where(filter).OrderByDescending(request => request.CreateDate)];

    /// <summary>
    /// Refuses a duplicate id instead of replacing the entry, which would silently lose the state
    /// of the first request.
    /// </summary>
    private static void Add<T>(ConcurrentDictionary<string, T> table, T request)
        where T : ZenkMarketplaceRequest
    {
        if (!table.TryAdd(request.RequestId, request))
            throw new MarketplaceException($"There is a request with id {request.RequestId} already");
    }

    /// <summary>
    /// Fills what all new requests share. State starts as Creating, and the caller sets the type
    /// and other details. The date comes from the local clock, in milliseconds like the backend's
    /// dates.
    /// </summary>
    private static ZenkMarketplaceProcessingRequest New(string id, ZenkInventoryItemDefinition definition, float price) =>
        new()
        {
            RequestId = id,
            ItemDefinitionId = definition.Id,
            Definition = definition,
            Price = price,
            Creator = Me,
            CreateDate = AppScope.Current.Clock.GetUtcNow().ToUnixTimeMilliseconds(),
        };

    /// <summary>
    /// Applies to the local inventory what a closing has brought. A successful sale adds currency,
    /// a successful purchase adds the item and removes currency, and a cancelled sale returns the
    /// item. Other outcomes, such as a cancelled purchase or NotEnoughFunds, change nothing,
    /// because nothing was taken beforehand.
    /// </summary>
    private void Settle(ZenkMarketplaceClosedRequest closed, ZenkInventoryItem? item)
    {
        var ops = ZenkInventoryService.Instance!.CreateInventoryOps();
        if (closed.Reason == ZenkMarketplaceClosingReason.SuccessTransaction && closed.IsSaleRequest)
            ops.AddCurrency(Settings!.CurrencyId, closed.Price);
        else if (closed.Reason == ZenkMarketplaceClosingReason.SuccessTransaction)
        {
            // For a successful purchase the closing event must carry the item.
            ops.AddItem(item!);
            ops.RemoveCurrency(Settings!.CurrencyId, closed.Price);
        }
        else if (closed.Reason == ZenkMarketplaceClosingReason.Cancelled && closed.IsSaleRequest)
            ops.AddItem(item!);
        ops.Apply();
    }

    private void CountDown(ZenkMarketplaceClosedRequest closed)
    {
        // The open table comes first, because during a cancellation both tables hold the id and
        // the open entry has the quantity that counts.
        if (_openRequests.TryGetValue(closed.RequestId, out var open))
        {
            // A pending cancellation has the same id.
            _processingRequests.TryRemove(closed.RequestId, out _);
            CountDown(_openRequests, open, closed.Quantity);
        }
        else if (_processingRequests.TryGetValue(closed.RequestId, out var processing))
            CountDown(_processingRequests, processing, closed.Quantity);
    }

    /// <summary>
    /// An open request for 5 items stays with 3 after a closing of 2, and is removed after another
    /// closing of 3.
    /// </summary>
    private static void CountDown<T>(ConcurrentDictionary<string, T> table, T request, int quantity)
        where T : ZenkMarketplaceRequest
    {
        request.Quantity -= quantity;
        if (request.Quantity <= 0)
            table.TryRemove(request.RequestId, out _);
    }

    /// <summary>
    /// Receives the backend's events. The two for the player's own requests change the service's
    /// state under its lock; the three for trades only map the message and raise an event.
    /// </summary>
    private sealed class MarketPlaceRemoteEventListener(ZenkMarketplaceService service) : IMarketplaceRemoteEventListener
    {
        public void OnPlayerRequestOpened(OnPlayerRequestOpenedEvent openRequestEvent)
        {
            Logger.Debug("OnPlayerRequestOpened " + openRequestEvent.Request.Id);
            var request = MarketplaceOpenRequestMapper.Instance.ToOriginal(openRequestEvent.Request);
            request.Creator = Me;
            lock (service._lock)
            {
                // Removed before the add, so the request is not in both tables. Nothing happens if
                // there was no processing entry.
                service._processingRequests.TryRemove(request.RequestId, out _);
                Add(service._openRequests, request);
            }
            // Outside the lock, so a slow handler does not hold up other calls and events.
            service.PlayerRequestOpenedEvent.Invoke(new PlayerRequestOpenedEventArgs(request));
        }

        public void OnPlayerRequestClosed(OnPlayerRequestClosedEvent closedRequestEvent)
        {
            Logger.Debug("OnPlayerRequestClosed " + closedRequestEvent.Request.Id);
            var request = MarketplaceClosedRequestMapper.Instance.ToOriginal(closedRequestEvent.Request);
            request.Creator = Me;
            // Null when the closing brings no item.
            var item = closedRequestEvent.Item is { } given ? InventoryItemMapper.Instance.ToOriginal(given) : null;
            lock (service._lock)
            {
                // Items and currency first, then the tables, both under one lock. If settling
                // throws, the request is not counted down and no event follows.
                service.Settle(request, item);
                service.CountDown(request);
            }
            service.PlayerRequestClosedEvent.Invoke(new PlayerRequestClosedEventArgs(request, item));
        }

        public void OnTradeUpdated(OnTradeUpdatedEvent tradeUpdatedEvent)
        {
            Logger.Debug("OnTradeUpdated " + tradeUpdatedEvent.Trade.Id);
            var trade = MarketplaceTradeMapper.Instance.ToOriginal(tradeUpdatedEvent.Trade);
            service.TradeUpdatedEvent.Invoke(new TradeUpdatedEventArgs(trade));
        }

        public void OnTradeRequestOpened(OnTradeRequestOpenedEvent openedEvent)
        {
            Logger.Debug("OnTradeRequestOpened " + openedEvent.Request.Id);
            // Creator is left as the message gives it, because the request may belong to another
            // player.
            var request = MarketplaceOpenRequestMapper.Instance.ToOriginal(openedEvent.Request);
            service.TradeRequestOpenedEvent.Invoke(new TradeRequestOpenedEventArgs(request));
        }

        public void OnTradeRequestClosed(OnTradeRequestClosedEvent closedEvent)
        {
            Logger.Debug("OnTradeRequestClosed " + closedEvent.Request.Id);
            // Does not settle or count down; for the player's own requests that is the task of
            // OnPlayerRequestClosed.
            var request = MarketplaceClosedRequestMapper.Instance.ToOriginal(closedEvent.Request);
            service.TradeRequestClosedEvent.Invoke(new TradeRequestClosedEventArgs(request));
        }
    }
}
