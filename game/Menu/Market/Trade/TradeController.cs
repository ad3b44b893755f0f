/*
 * Runs the page of one item. Open stores the trade, OnOpen adds the listeners, and Reload fills
 * the views and subscribes to the trade at the backend. The list of offers pulls its rows through
 * Load, either from the player's own sales or from the backend. From then on events change the
 * page in place: trade events update the counts, the log and the offers, and player events refresh
 * the player's purchase and the sell button. ItemId comes from _trade, so _trade has to be set
 * before the page opens and must still name the same item in OnClose.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Main.Market.Requests;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>
/// The page of one item on the marketplace. It shows all offers, the player's own requests and a log of the latest trades, and updates
/// them while it is open.
/// </summary>
public sealed class TradeController : OverlayTabController<TradeController>, IPagedDataSource<ZenkMarketplaceOpenRequest>, IReloadable
{
    private const int PageSize = 10;

    private static readonly Log _log = Log.GetLogger(nameof(TradeController));

    [Field]
    private Label _titleText = null!;

    [Field]
    private CreatePurchaseController _createPurchaseController = null!;

    [Field]
    private CreatePurchaseBySaleController _createPurchaseBySaleController = null!;

    [Field]
    private CreateSaleController _createSaleController = null!;

    [Field]
    private TradeInventoryDefinitionView _tradeInventoryDefinitionView = null!;

    [Field]
    private TradePurchasesView _tradePurchasesView = null!;

    [Field]
    private PlayerPurchaseView _playerPurchaseView = null!;

    [Field]
    private Toggle _onlyPlayerSaleRequestsToggle = null!;

    [Field]
    private Label _tradeSalesQuantityText = null!;

    [Field]
    private TradeSalesScrollView _tradeSalesView = null!;

    [Field]
    private TradeLogsView _tradeLogsView = null!;

    [Field]
    private Button _inspectButton = null!;

    [Field]
    private Button _sellButton = null!;

    /// <summary>
    /// Set by Open and replaced by OnTradeUpdated with newer data for the same item. It also
    /// decides, through ItemId, which trade events the page accepts.
    /// </summary>
    private ZenkMarketplaceTrade _trade = null!;

    private static ZenkMarketplaceService Market => ZenkMarketplaceService.Instance!;

    private static IInventoryAction? InspectAction => InventoryActions.GetAction(InventoryActionId.Inspect);

    private int ItemId => _trade.ItemDefinitionId;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _createPurchaseController.Initialize();
        _createPurchaseBySaleController.Initialize();
        _createSaleController.Initialize();
        _tradeSalesView.SetSource(this, PageSize);
        _tradeSalesView.EmptyText = Texts.Get("Marketplace/NoSales");
        _tradeSalesView.SetBuyHandler(_createPurchaseBySaleController.Open);
        _tradeSalesView.SetCancelHandler(CancelRequest);
        _sellButton.Clicked += OnSellClick;
        // The lambda reads _trade at the click, so this handler, attached once, also works after
        // the page has been opened with another item.
        _inspectButton.Clicked += () => InspectAction?.Execute(_trade.Definition!);
        _tradePurchasesView.OrderButton.Clicked += () => _createPurchaseController.Open(_trade);
        _playerPurchaseView.CancelButton.Clicked += OnCancelPurchaseClick;
    }

    /// <summary>Opens the page. It can also be open already, with another item or below other screens.</summary>
    public void Open(ZenkMarketplaceTrade trade)
    {
        // Fail for an unknown item before anything is shown.
        InventoryManager.Instance.GetDefinition(trade.Definition!.Id);
        // This has to come before the assignment. OnClose takes ItemId from _trade and would
        // otherwise unsubscribe from the new item instead of the old one.
        CloseForNext();
        _trade = trade;
        Open();
    }

    protected override void OnOpen()
    {
        _titleText.Text = InventoryManager.Instance.GetFullDisplayName(_trade.Definition!);
        _tradeInventoryDefinitionView.Show(_trade);
        _inspectButton.Interactable = InspectAction?.IsAvailable(_trade.Definition!) == true;
        // The toggle is reset before its handler is attached, so the reset neither loads the list
        // an extra time nor plays the click sound.
        _onlyPlayerSaleRequestsToggle.SetSilently(false);
        _onlyPlayerSaleRequestsToggle.Changed += OnOnlyMineToggleChanged;
        Market.TradeUpdatedEvent.AddListener(OnTradeUpdated);
        Market.TradeRequestOpenedEvent.AddListener(OnTradeRequestOpened);
        Market.TradeRequestClosedEvent.AddListener(OnTradeRequestClosed);
        Market.PlayerRequestOpenedEvent.AddListener(OnPlayerRequestOpened);
        Market.PlayerRequestClosedEvent.AddListener(OnPlayerRequestClosed);
        Market.NewProcessingRequestEvent.AddListener(OnNewProcessingRequest);
        InventoryManager.Instance.CurrenciesUpdated += RefreshSellButton;
        InventoryManager.Instance.InventoryUpdated += RefreshSellButton;
        Reload();
    }

    /// <summary>
    /// Fills the page from the current trade and subscribes again. OnOpen ends with it, and it does
    /// not touch the listeners, so calling it again does not register them twice.
    /// </summary>
    public void Reload()
    {
        RefreshTradeCounts();
        RefreshPlayerRequests();
        _tradeSalesView.Reload();
        // The task is not awaited, so the views above are filled without waiting for the
        // subscription.
        _ = AsyncDialogs.AsyncComplete(Market.SubscribeToTrade(ItemId));
    }

    protected override void OnClose()
    {
        // The popups work on the item of this page, so they close together with it.
        _createSaleController.Close();
        _createPurchaseController.Close();
        _createPurchaseBySaleController.Close();
        _tradeLogsView.Clear();
        _onlyPlayerSaleRequestsToggle.Changed -= OnOnlyMineToggleChanged;
        // Either service may be gone when the page closes, so each is checked before its handlers
        // are removed.
        if (InventoryManager.HasInstance)
        {
            InventoryManager.Instance.CurrenciesUpdated -= RefreshSellButton;
            InventoryManager.Instance.InventoryUpdated -= RefreshSellButton;
        }
        if (ZenkMarketplaceService.Instance is not { } market)
            return;
        market.TradeUpdatedEvent.RemoveListener(OnTradeUpdated);
        market.TradeRequestOpenedEvent.RemoveListener(OnTradeRequestOpened);
        market.TradeRequestClosedEvent.RemoveListener(OnTradeRequestClosed);
        market.PlayerRequestOpenedEvent.RemoveListener(OnPlayerRequestOpened);
        market.PlayerRequestClosedEvent.RemoveListener(OnPlayerRequestClosed);
        market.NewProcessingRequestEvent.RemoveListener(OnNewProcessingRequest);
        AsyncDialogs.Forget(market.UnsubscribeFromTrade(ItemId));
    }

    /// <summary>
    /// Answers the list through one of the two callbacks. With the toggle on, offset 0 delivers the
    /// player's sales all at once and any later offset gets an empty array, so that no sale is
    /// added twice. Otherwise the range comes from the backend, and a failure there goes to the
    /// failed callback, because nobody can await an async void method.
    /// </summary>
    public async void Load(Paging paging, Action<ZenkMarketplaceOpenRequest[]> success, Action<Exception> failed)
    {
        if (_onlyPlayerSaleRequestsToggle.Value)
        {
            success(paging.Offset == 0 ? Market.GetOpenSaleRequests(ItemId) : []);
            return;
        }
        ZenkMarketplaceOpenRequest[] offers;
        try
        {
            offers = await GetOffers(paging.Offset, paging.Limit);
        }
        catch (Exception failure)
        {
            failed(failure);
            return;
        }
        // This stands outside the try block, so an exception thrown by the callback itself is not
        // reported as a failure to load.
        success(offers);
    }

    /// <summary>
    /// Translates a range of list rows into a single backend page and cuts the range out of it. The
    /// count must be positive, because it is the first divisor.
    /// </summary>
    private async Task<ZenkMarketplaceOpenRequest[]> GetOffers(int from, int count)
    {
        // Closed offers stay in the list, but the backend no longer counts them.
        from -= _tradeSalesView.CountClosed(from);
        // The backend only has pages. Take the smallest one that contains the whole range.
        var size = count;
        // The first and the last row must fall into the same page. If offset 10 is corrected by 2
        // closed offers, the range is 8 to 17 for a count of 10; sizes 10 to 17 split it, and size
        // 18 holds it in page 0. The loop ends at the latest at from + count, where the whole
        // range is in page 0.
        while (from / size != (from + count - 1) / size)
            size++;
        var page = await Market.GetTradeOpenSaleRequestsAsync(ItemId, from / size, size, default);
        // In the example above this skips 8 rows and takes 10. Near the end of the offers the
        // result can be shorter than count.
        return [.. page.Skip(from % size).Take(count)];
    }

    /// <summary>Inserts a new offer into the loaded ones, which are sorted by price.</summary>
    public void AddSaleRequest(ZenkMarketplaceOpenRequest request)
    {
        if (request.IsPurchaseRequest)
            return;
        var offers = _tradeSalesView.Items;
        // Without rows there is no price to compare with, so the list is loaded anew, and Load
        // applies the toggle itself.
        if (offers.Count == 0)
        {
            _tradeSalesView.Reload();
            return;
        }
        if (_onlyPlayerSaleRequestsToggle.Value && !request.Creator!.IsLocal())
            return;
        // The offer goes before the first one with the same or a higher price: 5 goes to index 1
        // of 3, 5, 8. If it is dearer than all loaded offers, it is appended only when the list is
        // complete, because offers that are not loaded yet may belong before it.
        var place = offers.FindIndex(offer => offer.Price >= request.Price);
        if (place >= 0)
            _tradeSalesView.InsertItem(request, place);
        else if (_tradeSalesView.IsFullyLoaded)
            _tradeSalesView.InsertItem(request, offers.Count);
    }

    private void OnOnlyMineToggleChanged(bool _)
    {
        _tradeSalesView.Reload();
        SoundManager.Instance.PlayClick();
    }

    private void OnTradeUpdated(TradeUpdatedEventArgs e)
    {
        if (e.Trade.ItemDefinitionId != ItemId)
            return;
        _log.Info($"OnTradeUpdated {ItemId}");
        // Keeps the latest counts and price, which Sell also uses for the price it suggests.
        _trade = e.Trade;
        RefreshTradeCounts();
    }

    private void OnTradeRequestOpened(TradeRequestOpenedEventArgs e)
    {
        if (e.Request.ItemDefinitionId != ItemId)
            return;
        _log.Info($"OnTradeRequestOpened {e.Request.RequestId}");
        _tradeLogsView.Add(e.Request);
        AddSaleRequest(e.Request);
    }

    private void OnTradeRequestClosed(TradeRequestClosedEventArgs e)
    {
        if (e.Request.ItemDefinitionId != ItemId)
            return;
        _log.Info($"OnTradeRequestClosed {e.Request.RequestId}");
        _tradeLogsView.Add(e.Request);
        if (!e.Request.IsSaleRequest)
            return;
        // The offer is recorded as closed before its row is updated. The row stays in the list,
        // which is why GetOffers corrects its offset with CountClosed.
        _tradeSalesView.AddClosedRequest(e.Request);
        _tradeSalesView.UpdateView(offer => offer.RequestId == e.Request.RequestId);
    }

    private void OnPlayerRequestOpened(PlayerRequestOpenedEventArgs e)
    {
        _log.Info($"OnPlayerRequestOpened {e.Request.RequestId}");
        RefreshPlayerRequests();
    }

    private void OnPlayerRequestClosed(PlayerRequestClosedEventArgs e)
    {
        _log.Info($"OnPlayerRequestClosed {e.Request.RequestId}");
        RefreshPlayerRequests();
    }

    private void OnNewProcessingRequest(NewProcessingRequestEventArgs e) => RefreshPlayerPurchase();

    private void RefreshTradeCounts()
    {
        _tradePurchasesView.Show(_trade);
        _tradeSalesQuantityText.SceneObject.SetActive(_trade.SalesCount > 0);
        _tradeSalesQuantityText.Text = TextUtils.Format(Texts.Get("Marketplace/SalesQuantity"), _trade.SalesCount);
    }

    private void RefreshPlayerRequests()
    {
        RefreshPlayerPurchase();
        RefreshSellButton();
    }

    /// <summary>Updates the player's purchase request. The purchase of a single offer is not shown, because it ends at once.</summary>
    private void RefreshPlayerPurchase()
    {
        // A request with a BySaleRequestId is the purchase of a single offer. It is passed over in
        // favour of the open purchase request, which is also shown when nothing is processing; if
        // there is none, the view gets null and shows its empty state.
        var processing = Market.GetProcessingPurchaseRequest(ItemId);
        _playerPurchaseView.Show(
            processing != null && string.IsNullOrEmpty(processing.BySaleRequestId) ? processing : Market.GetOpenPurchaseRequest(ItemId)
        );
    }

    private void RefreshSellButton() =>
        _sellButton.Interactable = !InventoryManager.Instance.IsInventoryBlocked && GetSellableItems().Length > 0;

    /// <summary>
    /// Returns the player's copies of this item without the temporary ones. The inventory is read
    /// on every call, so a click does not depend on what the last refresh of the button saw.
    /// </summary>
    private ZenkInventoryItem[] GetSellableItems()
    {
        var filter = new ItemDefinitionFilter(_trade.Definition!);
        return [.. InventoryManager.Instance.GetItems().Where(item => filter.Matches(item) && !item.ItemProperties.IsTemporary())];
    }

    private void OnSellClick()
    {
        // The pattern matches exactly one item, which goes straight to the sale. Otherwise the
        // player chooses in the selection, which gets Sell as its callback.
        if (GetSellableItems() is [var only])
            Sell(only);
        else
            SelectController.Instance!.Open(new ItemDefinitionFilter(_trade.Definition!), Sell);
    }

    /// <summary>Opens the sale of one of the player's items, with the price of the cheapest offer.</summary>
    public void Sell(ZenkInventoryItem item) => _createSaleController.Open(item, _trade.SalesCount > 0 ? _trade.SalePrice : 0);

    private void OnCancelPurchaseClick()
    {
        // The request is looked up again at the click, so nothing is sent if it is no longer open.
        if (Market.GetOpenPurchaseRequest(ItemId) is { } request)
            CancelRequest(request);
    }

    /// <summary>Cancels a request. The page is updated by the event that follows.</summary>
    private static void CancelRequest(ZenkMarketplaceRequest request) =>
        _ = AsyncDialogs.AsyncComplete(Market.CancelRequest(request.RequestId));
}
