/*
 * Runs the popup that places a purchase request with a chosen price and quantity. The committed
 * values are in _price and _quantity; during editing, Refresh previews the typed texts instead,
 * and the EditEnded handlers commit a valid value or reset an invalid one. Refresh passes its
 * values to ShowTotal, which updates the total, the notices and the button. An order uses the
 * committed values and passes the checks for gold and for a duplicate before Send gets
 * CreatePurchase.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>
/// The popup for a purchase request. The player sets price and quantity, and the request stays open until others sell for that price.
/// </summary>
public sealed class CreatePurchaseController : RequestPopupController
{
    private static readonly Log _log = Log.GetLogger(nameof(CreatePurchaseController));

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
    /// The committed price, which can differ from the field's text while the player is typing.
    /// </summary>
    private float _price;
    private int _quantity;

    protected override ButtonEx ActionButton => _orderButton;
    protected override TextField[] Inputs => [_priceField, _quantityField];

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _orderButton.Clicked += OnOrderClick;
    }

    public void Open(ZenkMarketplaceTrade trade)
    {
        // The trade must be stored before Open, because OnOpen takes the item and the first price
        // from it.
        _trade = trade;
        Open();
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _inventoryItemView.BindDefinition(_trade.Definition!);
        // The fields are filled before the handlers are attached, so this setup can't trigger
        // them.
        ResetQuantity();
        ResetPrice();
        Refresh();
        _priceField.Changed = _quantityField.Changed = _ => Refresh();
        _priceField.EditEnded += OnPriceEndEdit;
        _quantityField.EditEnded += OnQuantityEndEdit;
        InventoryManager.Instance.CurrenciesUpdated += Refresh;
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Changed is cleared by assignment, but the EditEnded handlers were added and must be
        // removed one by one, or they would run twice after reopening.
        _priceField.Changed = _quantityField.Changed = null;
        _priceField.EditEnded -= OnPriceEndEdit;
        _quantityField.EditEnded -= OnQuantityEndEdit;
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= Refresh;
    }

    /// <summary>
    /// Starts from the trade's sale price, or from 0 if there are no sales.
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

    /// <summary>Shows what the player would pay. While they are typing, the text of the fields already counts.</summary>
    private void Refresh()
    {
        // Editing one field makes both texts count. An unreadable text counts as 0, so the total
        // becomes 0, and a quantity of 0 also disables the button.
        if (_priceField.IsEditing || _quantityField.IsEditing)
            ShowTotal(ReadPrice() ?? 0, ReadQuantity() ?? 0);
        else
            ShowTotal(_price, _quantity);
    }

    private void ShowTotal(float price, int quantity)
    {
        // The price must exceed the minimum commission; an equal price is invalid.
        var isValidPrice = price > Market.Settings!.MinCommission;
        _totalAmountText.Text = MarketPriceText.Format(price * quantity);
        _notEnoughFundsText.SetActive(!HasGoldFor(price * quantity));
        _invalidPriceText.SetActive(!isValidPrice);
        // Missing gold doesn't disable the button, because OnOrderClick then offers gold.
        _orderButton.Interactable = isValidPrice && quantity > 0;
        ShowOnButton("Marketplace/RequestFor", price * quantity);
    }

    /// <summary>
    /// Null means unusable text, including a negative price. "3.456" gives 3.46, but "3,456" gives
    /// null, because TryParse allows at most two digits after a comma.
    /// </summary>
    private float? ReadPrice() =>
        MarketPriceText.TryParse(_priceField.Text, out var price) && price >= 0 ? (float)Math.Round((double)price, 2) : null;

    private int? ReadQuantity() => IsValidQuantity(_quantityField.Text) ? int.Parse(_quantityField.Text) : null;

    private static bool HasGoldFor(float total)
    {
        var gold = InventoryManager.Instance.GetGold();
        // The tolerance accepts a balance that falls short of the total by no more than a float
        // rounding error.
        return gold >= total || Maths.Approximately(gold, total);
    }

    private void OnPriceEndEdit(EditEnd _)
    {
        // An invalid text restores the trade's sale price, not the price that was committed
        // before.
        if (ReadPrice() is { } price)
            SetPrice(price);
        else
            ResetPrice();
        Refresh();
    }

    private void OnQuantityEndEdit(EditEnd _)
    {
        if (ReadQuantity() is { } quantity)
            _quantity = quantity;
        else
            ResetQuantity();
        Refresh();
    }

    /// <summary>
    /// With a limit of 1000, "1" and "1000" pass, while "0", "1001" and "abc" don't.
    /// </summary>
    private static bool IsValidQuantity(string text) =>
        int.TryParse(text, out var quantity)
        && quantity > 0
        && quantity <= ZenkSettingsService.Instance!.GetIntSetting(SettingKeys.LargestOrder, 1000);

    private void OnOrderClick()
    {
        // Three items at 12.50 cost 37.50; with 30 gold, the offer is for 7.50.
        var total = _price * _quantity;
        // The first matching case wins: the duplicate check is reached only with enough gold, and
        // an open purchase request for the same item then blocks a second one.
        if (!HasGoldFor(total))
            OfferGold(total - InventoryManager.Instance.GetGold());
        else if (Market.GetOpenPurchaseRequest(_trade.ItemDefinitionId) != null)
            Dialogs.Message(Texts.Get("Common/Error"), Texts.Get("Marketplace/DuplicatPurchaseRequest"));
        else
            Send(CreatePurchase);
    }

    private Task<string> CreatePurchase()
    {
        _log.Info($"Creating Purchase Request {_price} {_quantity}");
        return Market.CreatePurchaseRequest(_trade.ItemDefinitionId, _price, _quantity);
    }
}
