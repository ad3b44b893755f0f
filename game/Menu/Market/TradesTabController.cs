/*
 * Runs the page that lists tradable items, with its filter panel and order selector. Opening the
 * page or changing the filters or the order reloads the list, which gets its data from Load on
 * this class. Load collects the ids that pass the filters, subscribes to trade updates if this
 * opening has not done so yet, then fetches and sorts the trades. After that, OnTradeUpdated
 * passes single changes to the list. OnClose clears the list and ends the subscription.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Market.Filter;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Lists all items on the marketplace. Prices are updated while the list is open, but the rows keep their order.</summary>
public sealed class TradesTabController : TabController<TradesTabController>, IPageNumberDataSource<ZenkMarketplaceTrade>
{
    /// <summary>Larger than the number of items, so that everything is loaded at once.</summary>
    private const int PageSize = 1000;

    private static readonly Log _log = Log.GetLogger(nameof(TradesTabController));

    [Field]
    private TradeController? _tradeController;

    [Field]
    private OrderView _orderView = null!;

    [Field]
    private Button _filterButton = null!;

    /// <summary>Shows the active filters.</summary>
    [Field]
    private FilterResultsView _filterResultsView = null!;

    [Field]
    private FilterController _filterController = null!;

    [Field]
    private TradesSliderView _tradesSliderView = null!;

    /// <summary>The area of the list. It becomes wider while the filter panel is closed.</summary>
    [Field]
    private CanvasRect _listArea = null!;

    private float _roomForFilter;
    /// <summary>
    /// True once a subscription has succeeded for the current opening. OnOpen resets it, because
    /// OnClose unsubscribes.
    /// </summary>
    private bool _isSubscribed;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _tradeController!.Initialize();
        _filterController.Initialize();
        // The value from the layout is kept here before MakeRoomForFilter can overwrite it.
        _roomForFilter = _listArea.OffsetMax.X;
        _filterController.VisibilityChanged += MakeRoomForFilter;
        _filterController.CountItems = filters => GetTradableItems(filters).Count();
        _filterController.FiltersApplied = filters =>
        {
            // The filters are set before the reload, because Load reads them from
            // _filterResultsView.
            _filterResultsView.SetFilters(filters);
            _tradesSliderView.Reload();
        };
        _filterButton.Clicked += () => _filterController.Open(_filterResultsView.Filters);
        _filterResultsView.FilterRemoved = filter =>
        {
            _filterController.Drop(filter);
            _tradesSliderView.Reload();
        };
        _orderView.OrderChanged = _tradesSliderView.Reload;
        _filterResultsView.Initialize();
        _tradesSliderView.SetSource(this, PageSize);
    }

    protected override void OnOpen()
    {
        _isSubscribed = false;
        _filterController.Open(_filterResultsView.Filters);
        _tradesSliderView.Reload();
        ZenkMarketplaceService.Instance!.TradeUpdatedEvent.AddListener(OnTradeUpdated);
    }

    protected override void OnClose()
    {
        _filterController.Close();
        _tradeController!.Close();
        _tradesSliderView.Clear();
        if (ZenkMarketplaceService.Instance is not { } market)
            return;
        market.TradeUpdatedEvent.RemoveListener(OnTradeUpdated);
        AsyncDialogs.Forget(market.UnsubscribeFromTrades());
    }

    public async void Load(int page, int size, Action<ZenkMarketplaceTrade[]> success, Action<Exception> failed)
    {
        // Page 0 already holds everything, so later pages are answered with an empty array and no
        // request.
        if (page > 0)
        {
            success([]);
            return;
        }
        // Order and ids are read before the first await, so a change of filters or order during
        // the wait does not mix into this load.
        var (field, type, ids) = (_orderView.OrderField, _orderView.OrderType, GetInventoryItemDefinitionIds());
        ZenkMarketplaceTrade[] trades;
        try
        {
            // A failed subscription leaves the flag false, so the next load tries again.
            if (!_isSubscribed)
                await ZenkMarketplaceService.Instance!.SubscribeToTrades();
            _isSubscribed = true;
            trades = await ZenkApi.Async(() => LoadInOrder(ids, field, type));
        }
        catch (Exception failure)
        {
            if (failure is not ConnectionFailedException)
                _log.Error(failure, this);
            failed(failure);
            return;
        }
        // Called outside the try, so an exception thrown by the callback is not reported as a
        // failed load.
        success(trades);
    }

    private static ZenkMarketplaceTrade[] LoadInOrder(int[] ids, OrderField field, OrderType type)
    {
        // When no item passes the filters, the backend is not asked.
        if (ids.Length == 0)
            return [];
        var trades = ZenkMarketplaceService.Instance!.GetTrades(ids);
        if (field == OrderField.None)
        {
            trades.Shuffle();
            return trades;
        }
        // Order keeps equal trades in their order. Array.Sort does not.
        var order = new TradeComparer(field, type);
        return type == OrderType.Asc ? [.. trades.Order(order)] : [.. trades.OrderDescending(order)];
    }

    public int[] GetInventoryItemDefinitionIds() => [.. GetTradableItems(_filterResultsView.Filters).Select(definition => definition.Id)];

    /// <summary>Returns the items that match at least one filter of each kind.</summary>
    private static IEnumerable<ZenkInventoryItemDefinition> GetTradableItems(IReadOnlyCollection<IItemDefinitionFilter> filters)
    {
        // Filters are grouped by their class. With two filters of class A and one of class B, an
        // item has to match either A filter and also the B filter. Without filters there are no
        // groups, All is true, and every item that can be traded passes.
        var kinds = filters.GroupBy(filter => filter.GetType()).Select(kind => kind.ToArray()).ToArray();
        return InventoryManager
            .Instance.GetKnownItemDefinitions()
            .Where(definition => definition.CanBeTraded && kinds.All(kind => kind.Any(filter => filter.Matches(definition))));
    }

    private void OnTradeUpdated(TradeUpdatedEventArgs e) => _tradesSliderView.UpdateView(e.Trade, e.Trade.Equals);

    private void MakeRoomForFilter(bool isFilterOpen)
    {
        _filterButton.SceneObject.SetActive(!isFilterOpen);
        // The X offset is 0 while the panel is closed and returns to the value saved in
        // OnInitialize when it opens.
        _listArea.OffsetMax = _listArea.OffsetMax with { X = isFilterOpen ? _roomForFilter : 0 };
    }
}
