using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>The popup for selling an item. The marketplace keeps a commission.</summary>
public sealed class CreateSaleController : RequestPopupController
{
    private static readonly Log _log = Log.GetLogger(nameof(CreateSaleController));

    [Field]
    private InventoryItemView _inventoryItemView = null!;

    /// <summary>The price that the buyer pays.</summary>
    [Field]
    private ExtendedInputField _priceWithCommissionField = null!;

    /// <summary>The amount that the player receives after the commission.</summary>
    [Field]
    private TextField _priceField = null!;

    [Field]
    private Label _youReceivePriceText = null!;

    [Field]
    private SceneObject _invalidPriceState = null!;

    /// <summary>Visible if the item has a charm, which is removed before the sale.</summary>
    [Field]
    private SceneObject _charmNote = null!;

    [Field]
    private ButtonEx _createButton = null!;

    private ZenkInventoryItem _item = null!;
    private float _price;

    protected override ButtonEx ActionButton => _createButton;
    protected override TextField[] Inputs => [_priceWithCommissionField];

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _priceField.Interactable = false;
        _createButton.Clicked += () => Send(CreateSale);
    }

    /// <param name="price">The first price in the field. 0 for none.</param>
    public void Open(ZenkInventoryItem item, float price = 0)
    {
        (_item, _price) = (item, price);
        Open();
    }

    protected override void OnOpen()
    {
        _youReceivePriceText.Text = TextUtils.Format(
            Texts.Get("Marketplace/YouReceivePrice"),
            (int)MathF.Round(Market.Settings!.CommissionPercent * 100, 3)
        );
        _inventoryItemView.BindDefinition(_item.Definition!);
        _charmNote.SetActive(_item.ItemProperties.GetCharmId() > 0);
        base.OnOpen();
        Refresh();
        _priceWithCommissionField.Changed = OnPriceTyped;
        _priceWithCommissionField.InputSelected += OnPriceFieldSelected;
        _priceWithCommissionField.EditEnded += OnPriceEndEdit;
    }

    protected override void OnClose()
    {
        base.OnClose();
        _priceWithCommissionField.Changed = null;
        _priceWithCommissionField.InputSelected -= OnPriceFieldSelected;
        _priceWithCommissionField.EditEnded -= OnPriceEndEdit;
    }

    public static float GetCommission(float price) =>
        Math.Max(Market.Settings!.MinCommission, (float)Math.Round((double)(Market.Settings.CommissionPercent * price), 2));

    public static float GetProceeds(float price) => (float)Math.Round((double)(price - GetCommission(price)), 2);

    public static bool IsValidPrice(float price) => price - GetCommission(price) > 0 && price < MarketLimits.Price;

    /// <summary>Returns 0 if the text is not a price.</summary>
    public static float ParsePrice(string text)
    {
        if (MarketPriceText.TryParse(text, out var price))
            return Round(price);
        _log.Info($"\"{text}\" is no price");
        return 0;
    }

    private static float Round(float price) => (float)Math.Round((double)price, 2, MidpointRounding.AwayFromZero);

    private void Refresh()
    {
        _priceWithCommissionField.Text = MarketPriceText.Format(IsValidPrice(_price) ? _price : 0);
        ShowProceeds(_price);
    }

    private void ShowProceeds(float price)
    {
        var isValid = IsValidPrice(price);
        _priceField.Text = MarketPriceText.Format(isValid ? GetProceeds(price) : 0);
        _createButton.Interactable = isValid;
        ShowOnButton("Marketplace/SellFor", isValid ? price : 0);
        _invalidPriceState.SetActive(!isValid);
    }

    /// <summary>While the player is typing, the popup already shows what they would receive.</summary>
    private void OnPriceTyped(string text)
    {
        if (_priceWithCommissionField.IsEditing)
            ShowProceeds(MarketPriceText.TryParse(text, out var price) ? Round(price) : 0);
    }

    /// <summary>Clears an invalid price when the player starts typing, so that they don't have to delete a zero.</summary>
    private void OnPriceFieldSelected() => _priceWithCommissionField.Text = IsValidPrice(_price) ? MarketPriceText.Format(_price) : "";

    private void OnPriceEndEdit(EditEnd _)
    {
        // If the new price is invalid, the last valid one is restored.
        if (ParsePrice(_priceWithCommissionField.Text) is var price && IsValidPrice(price))
            _price = price;
        Refresh();
    }

    private async Task<string> CreateSale()
    {
        var (item, price) = (_item, _price);
        if (item.ItemProperties.GetCharmId() > 0)
            await InventoryManager.Instance.UnmountCharm(item);
        var id = await Market.CreateSaleRequest(item.Id, price);
        _log.Info("Requests created " + id);
        return id;
    }
}
