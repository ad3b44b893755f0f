/*
 * Collects a price and a quantity for one kind of item and sends them as a purchase request.
 * Open(trade) stores the trade before the popup opens, because OnOpen fills the fields from it.
 * Edits are parsed when editing ends, kept in _price and _quantity, and followed by Refresh, which
 * derives the total, the warnings and the button from them. The button leads to an offer of gold,
 * an error message or the request itself.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>
/// The popup for a purchase request. The player sets price and quantity, and the request stays open until others sell for that price.
/// </summary>
public sealed class CreatePurchaseController : RequestPopupController
{
    [Field]
    private InventoryItemView _inventoryItemView = null!;

    [Field]
    private TextField _priceField = null!;

    [Field]
    private TextField _quantityField = null!;

    [Field]
    private Label _totalAmountText = null!;

    [Field]
    private SceneObject _notEnoughFundsText = null!;

    [Field]
    private SceneObject _invalidPriceText = null!;

    [Field]
    private ButtonEx _orderButton = null!;

    private ZenkMarketplaceTrade _trade = null!;
    /// <summary>
    /// The last accepted values. The request is made from these and not from the text in the
    /// fields.
    /// </summary>
    private float _price;
    private int _quantity;

    protected override ButtonEx ActionButton => _orderButton;
    protected override TextField[] Inputs => [_priceField, _quantityField];

    private float TotalAmount => _price * _quantity;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _orderButton.Clicked += OnOrderClick;
    }

    public void Open(ZenkMarketplaceTrade trade)
    {
        _trade = trade;
        Open();
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _inventoryItemView.BindDefinition(_trade.Definition!);
        // Both values must be set before Refresh, or it would show a total from the previous
        // trade.
        ResetQuantity();
        ResetPrice();
        Refresh();
        _priceField.EditEnded += OnPriceEndEdit;
        _quantityField.EditEnded += OnQuantityEndEdit;
        // The balance can change while the popup is open, for instance after buying gold, and the
        // warning has to follow.
        InventoryManager.Instance.CurrenciesUpdated += Refresh;
    }

    protected override void OnClose()
    {
        base.OnClose();
        _priceField.EditEnded -= OnPriceEndEdit;
        _quantityField.EditEnded -= OnQuantityEndEdit;
        // Asks HasInstance first, since the manager may already be gone when the popup closes.
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= Refresh;
    }

    /// <summary>
    /// Suggests the current sale price. With no sales it starts at 0, and the player has to enter a
    /// price.
    /// </summary>
    private void ResetPrice() => SetPrice(_trade.SalesCount > 0 ? _trade.SalePrice : 0);

    private void SetPrice(float price)
    {
        _price = price;
        _priceField.Text = MarketPriceText.Format(price);
    }

    private void ResetQuantity()
    {
        _quantity = 1;
        _quantityField.Text = "1";
    }

    private void Refresh()
    {
        // The price must exceed the minimum commission; one equal to it is refused. Lack of gold
        // does not disable the button, because a click then offers the missing amount.
        var isValid = _price > Market.Settings!.MinCommission;
        _totalAmountText.Text = MarketPriceText.Format(TotalAmount);
        _notEnoughFundsText.SetActive(!HasEnoughGold());
        _invalidPriceText.SetActive(!isValid);
        _orderButton.Interactable = isValid;
        ShowOnButton("Marketplace/RequestFor", TotalAmount);
    }

    /// <summary>
    /// The approximate comparison keeps a rounding error in price times quantity from refusing a
    /// player who has exactly enough.
    /// </summary>
    private bool HasEnoughGold()
    {
        var gold = InventoryManager.Instance.GetGold();
        return gold >= TotalAmount || Maths.Approximately(gold, TotalAmount);
    }

    private void OnPriceEndEdit(EditEnd _)
    {
        // Rounds to two decimals, so 12.346 becomes 12.35 and the field shows the price that is
        // sent. Text that is no number, or a negative one, brings the suggested price back.
        if (MarketPriceText.TryParse(_priceField.Text, out var price) && price >= 0)
            SetPrice((float)Math.Round((double)price, 2));
        else
            ResetPrice();
        Refresh();
    }

    /// <summary>
    /// Text that is not a whole number from 1 up to the limit in the settings, such as "0" or
    /// "2.5", sets the quantity back to 1.
    /// </summary>
    private void OnQuantityEndEdit(EditEnd _)
    {
        if (IsValidQuantity(_quantityField.Text))
            _quantity = int.Parse(_quantityField.Text);
        else
            ResetQuantity();
        Refresh();
    }

    private static bool IsValidQuantity(string text) =>
        int.TryParse(text, out var quantity)
        && quantity > 0
        && quantity <= ZenkSettingsService.Instance!.GetIntSetting("marketplace.purchase.max.quantity", 1000);

    /// <summary>
    /// Gold is checked first: with 20 in hand and a total of 30, the player is offered 10. After
    /// that, an open request for the same item blocks a second one.
    /// </summary>
    private void OnOrderClick()
    {
        if (!HasEnoughGold())
            OfferGold(TotalAmount - InventoryManager.Instance.GetGold());
        else if (Market.GetOpenPurchaseRequest(_trade.ItemDefinitionId) != null)
            Dialogs.Message(Texts.Get("Common/Error"), Texts.Get("Marketplace/DuplicatPurchaseRequest"));
        else
            Send(CreatePurchase);
    }

    /// <summary>
    /// Handed to Send as a method, so the request starts when Send calls it.
    /// </summary>
    private Task<string> CreatePurchase()
    {
        EngineLog.Info($"Creating Purchase Request {_price} {_quantity}");
        return Market.CreatePurchaseRequest(_trade.ItemDefinitionId, _price, _quantity);
    }
}
