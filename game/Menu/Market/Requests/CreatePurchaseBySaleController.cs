/*
 * Runs the popup that buys at the fixed price of an existing sale request. Open stores the request
 * before it calls the inherited Open, because OnOpen reads it. A click on the order button either
 * passes CreatePurchase to the inherited Send or offers the missing gold. While the popup is open,
 * currency updates refresh the notice about missing funds.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>The popup for buying an item that another player sells.</summary>
public sealed class CreatePurchaseBySaleController : RequestPopupController
{
    private static readonly Log _log = Log.GetLogger(nameof(CreatePurchaseBySaleController));

    [Field]
    private InventoryItemView _inventoryItemView = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private SceneObject _notEnoughFundsText = null!;

    [Field]
    private ButtonEx _orderButton = null!;

    private ZenkMarketplaceOpenRequest _saleRequest = null!;

    protected override ButtonEx ActionButton => _orderButton;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _orderButton.Clicked += OnOrderClick;
    }

    public void Open(ZenkMarketplaceOpenRequest saleRequest)
    {
        // A purchase request has no seller to buy from, so it is rejected before any state
        // changes.
        if (saleRequest.IsPurchaseRequest)
            throw new ArgumentException("Expected Sale Request");
        _saleRequest = saleRequest;
        Open();
    }

    protected override void OnOpen()
    {
        _inventoryItemView.BindDefinition(_saleRequest.Definition!);
        _priceText.Text = MarketPriceText.Format(_saleRequest.Price);
        ShowWhetherAffordable();
        // OnClose must remove this handler, or each reopening would add another one.
        InventoryManager.Instance.CurrenciesUpdated += ShowWhetherAffordable;
        ShowOnButton("Marketplace/BuyFor", _saleRequest.Price);
        base.OnOpen();
    }

    protected override void OnClose()
    {
        base.OnClose();
        // The manager may already be gone when the popup closes, so its existence is checked
        // before Instance is used.
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= ShowWhetherAffordable;
    }

    /// <summary>
    /// Missing gold shows a notice but leaves the button enabled, because a click then leads to the
    /// gold offer.
    /// </summary>
    private void ShowWhetherAffordable() => _notEnoughFundsText.SetActive(!HasEnoughGold());

    private bool HasEnoughGold() => InventoryManager.Instance.GetGold() >= _saleRequest.Price;

    private void OnOrderClick()
    {
        // The balance is read again at the click. With a price of 12.50 and 10 gold, the offer is
        // for 2.50.
        if (HasEnoughGold())
            Send(CreatePurchase);
        else
            OfferGold(_saleRequest.Price - InventoryManager.Instance.GetGold());
    }

    private Task<string> CreatePurchase()
    {
        _log.Info("Creating purchase request by sale request");
        return Market.CreatePurchaseRequestBySale(_saleRequest);
    }

    /// <summary>Does nothing: this kind of request is closed at once, and only the result matters.</summary>
    protected override void OnRequestOpened(PlayerRequestOpenedEventArgs e) { }

    /// <summary>
    /// A sale request that no longer exists gets its own message; the base class chooses the
    /// others.
    /// </summary>
    protected override string GetFailureTerm(Exception failure) =>
        failure is RequestNotFoundRpcException ? "Marketplace/SaleRequestNotFoundReason" : base.GetFailureTerm(failure);
}
