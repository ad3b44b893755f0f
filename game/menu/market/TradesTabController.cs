/*
 * Runs the tab that lists trades and acts as the data source of its slider. Changed filters or a
 * new order call Reload on the slider, whose data comes from Load: it reads the filters and order,
 * subscribes to trades if needed, and fetches and sorts on a worker thread. Between reloads,
 * TradeUpdatedEvent refreshes single trades. The filters in force live in _filterResultsView; the
 * filter panel gets them on opening and hands back a new set when applied.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Market.Filter;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Lists what is traded, one row for each kind of item. Prices follow the market while the list is open; rows keep their places.</summary>
public sealed class TradesTabController : TabController<TradesTabController>, IPageNumberDataSource<ZenkMarketplaceTrade>
{
    /// <summary>More than there are kinds of items: everything comes as one page.</summary>
    private const int PageSize = 1000;

    /// <summary>Lies beside the page that it covers, so the scene brings the two together.</summary>
    [Field]
    private TradeController? _tradeController;

    [Field]
    private OrderView _orderView = null!;

    [Field]
    private Button _filterButton = null!;

    /// <summary>Holds the filters that are in force.</summary>
    [Field]
    private FilterResultsView _filterResultsView = null!;

    [Field]
    private FilterController _filterController = null!;

    [Field]
    private TradesSliderView _tradesSliderView = null!;

    /// <summary>What takes the room of the filter while that is closed.</summary>
    [Field]
    private CanvasRect _listArea = null!;

    /// <summary>
    /// The list's right offset as the scene has it, which must therefore be laid out with the
    /// filter open.
    /// </summary>
    private float _roomForFilter;
    /// <summary>
    /// Set after SubscribeToTrades succeeds, so a failed attempt is repeated by the next Load.
    /// </summary>
    private bool _isSubscribed;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _tradeController!.Initialize();
        _filterController.Initialize();
        _roomForFilter = _listArea.OffsetMax.X;
        _filterController.VisibilityChanged += MakeRoomForFilter;
        // Lets the panel count the matches of filters that are not applied yet, by the same rule
        // as the list.
        _filterController.CountItems = filters => GetTradableItems(filters).Count();
        _filterController.FiltersApplied = filters =>
        {
            _filterResultsView.SetFilters(filters);
            _tradesSliderView.Reload();
        };
        _filterButton.Clicked += () => _filterController.Open(_filterResultsView.Filters);
        _filterResultsView.FilterRemoved = filter =>
        {
            // The panel keeps its own choice, so a filter removed from the results has to be
            // dropped there too.
            _filterController.Drop(filter);
            _tradesSliderView.Reload();
        };
        _orderView.OrderChanged = _tradesSliderView.Reload;
        _filterResultsView.Initialize();
        _tradesSliderView.SetSource(this, PageSize);
    }

    protected override void OnOpen()
    {
        // OnClose gives the subscription up, so each opening has to start a new one.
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
        // The service can be gone by the time the tab closes, and then there is nothing to
        // unsubscribe from.
        if (ZenkMarketplaceService.Instance is not { } market)
            return;
        market.TradeUpdatedEvent.RemoveListener(OnTradeUpdated);
        AsyncDialogs.Forget(market.UnsubscribeFromTrades());
    }

    /// <summary>
    /// Being async void, it cannot be awaited: the outcome reaches the caller through success or
    /// failed. Errors in subscribing, fetching or sorting are logged and passed to failed.
    /// </summary>
    public async void Load(int page, int size, Action<ZenkMarketplaceTrade[]> success, Action<Exception> failed)
    {
        // Page 0 already holds everything, so later pages are answered with an empty array,
        // without asking the service.
        if (page > 0)
        {
            success([]);
            return;
        }
        // Read before the first await, so that the worker thread touches no views and a change
        // made during loading cannot mix two states.
        var (field, type, ids) = (_orderView.OrderField, _orderView.OrderType, GetInventoryItemDefinitionIds());
        ZenkMarketplaceTrade[] trades;
        try
        {
            if (!_isSubscribed)
                await ZenkMarketplaceService.Instance!.SubscribeToTrades();
            _isSubscribed = true;
            trades = await Task.Run(() => LoadInOrder(ids, field, type));
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, this);
            failed(failure);
            return;
        }
        success(trades);
    }

    /// <summary>
    /// Runs on a worker thread, so it works from its arguments and must not reach into the views.
    /// </summary>
    private static ZenkMarketplaceTrade[] LoadInOrder(int[] ids, OrderField field, OrderType type)
    {
        // No item matches the filters, so the service is not asked.
        if (ids.Length == 0)
            return [];
        var trades = ZenkMarketplaceService.Instance!.GetTrades(ids);
        if (field == OrderField.None)
        {
            trades.Shuffle();
            return trades;
        }
        // Unlike the sorting of arrays, this keeps the places of those that are equal.
        var order = new TradeComparer(field, type);
        return type == OrderType.Asc ? [.. trades.Order(order)] : [.. trades.OrderDescending(order)];
    }

    public int[] GetInventoryItemDefinitionIds() => [.. GetTradableItems(_filterResultsView.Filters).Select(definition => definition.Id)];

    /// <summary>Filters of one kind widen the choice, those of different kinds narrow it.</summary>
    private static IEnumerable<ZenkInventoryItemDefinition> GetTradableItems(IReadOnlyCollection<IItemDefinitionFilter> filters)
    {
        // Groups by the filter's class. With two NameFilters and one filter of another class, an
        // item must match either name and also the other filter. Without filters there are no
        // groups, All is true, and each tradable item passes.
        var kinds = filters.GroupBy(filter => filter.GetType()).Select(kind => kind.ToArray()).ToArray();
        return InventoryManager
            .Instance.GetKnownItemDefinitions()
            .Where(definition => definition.CanBeTraded && kinds.All(kind => kind.Any(filter => filter.Matches(definition))));
    }

    /// <summary>
    /// Hands over the trade's own equality as the test for finding its row, without a reload, which
    /// would sort or shuffle the list again.
    /// </summary>
    private void OnTradeUpdated(TradeUpdatedEventArgs e) => _tradesSliderView.UpdateView(e.Trade, e.Trade.Equals);

    private void MakeRoomForFilter(bool isFilterOpen)
    {
        _filterButton.SceneObject.SetActive(!isFilterOpen);
        // An offset of 0 lets the list reach the edge of its anchors; the other offset stays as it
        // is.
        _listArea.OffsetMax = _listArea.OffsetMax with { X = isFilterOpen ? _roomForFilter : 0 };
    }
}
