using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Lets the player buy one or more copies of a case, box or pack.</summary>
public sealed class BuyCaseController : PopupTabController<BuyCaseController>
{
    [Field]
    private InventoryItemView _itemView = null!;

    [Field]
    private IntSlider _countSlider = null!;

    [Field]
    private Button _button = null!;

    /// <summary>Visible while the player can't afford the purchase.</summary>
    [Field]
    private SceneObject _notEnoughFundsText = null!;

    [Field]
    private Image _currencyTypeImage = null!;

    [Field]
    private Label _costText = null!;

    [Field]
    private Sprite _currencyGoldSprite = null!;

    [Field]
    private Sprite _currencyCoinsSprite = null!;

    [Field]
    private Color _currencyGoldColor = Color.White;

    [Field]
    private Color _currencyCoinsColor = Color.White;

    private ZenkInventoryItemDefinition? _definition;
    private Currency _currency;

    /// <summary>How many copies the player had before the last purchase. Null if it has not failed.</summary>
    private int? _ownedBeforeFailure;

    private static InventoryManager Manager => InventoryManager.Instance;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _countSlider.ValueChanged = _ => UpdateCost();
        _button.Clicked += Buy;
    }

    public void Open(ZenkInventoryItemDefinition definition)
    {
        ArgumentNullException.ThrowIfNull(definition);
        _currency = Manager.GetPurchaseCurrency(definition);
        _definition = definition;
        Open();
    }

    protected override void OnOpen()
    {
        _itemView.BindDefinition(_definition!);
        var isCoins = _currency == Currency.Coins;
        _currencyTypeImage.Sprite = isCoins ? _currencyCoinsSprite : _currencyGoldSprite;
        _currencyTypeImage.Color = _costText.Color = isCoins ? _currencyCoinsColor : _currencyGoldColor;
        _countSlider.SetValue(1);
        // The balance may change while the popup is open.
        Manager.CurrenciesUpdated += UpdateCost;
        Manager.InventoryUpdated += ShowIfBought;
    }

    protected override void OnClose()
    {
        if (InventoryManager.HasInstance)
        {
            Manager.CurrenciesUpdated -= UpdateCost;
            Manager.InventoryUpdated -= ShowIfBought;
        }
        (_definition, _currency, _ownedBeforeFailure) = (null, Currency.None, null);
    }

    private void UpdateCost()
    {
        if (_definition is not { } definition)
            return;
        var count = _countSlider.Value;
        _notEnoughFundsText.SetActive(!Manager.CanBuy(definition, count));
        _costText.Text = Manager.GetPrice(definition, (int)_currency, count).ToString(CultureInfo.CurrentCulture);
    }

    private async void Buy()
    {
        var (definition, count) = (_definition!, _countSlider.Value);
        if (!Manager.CanBuy(definition, count))
        {
            OpenCurrencyPopup(Manager.GetPrice(definition, (int)_currency, count) - Manager.GetCurrencyAmount(_currency));
            return;
        }
        _button.Interactable = false;
        _ownedBeforeFailure = null;
        var owned = CountOwned(definition);
        var bought = await AsyncDialogs.AsyncComplete(Manager.Buy(definition, count));
        if (this == null)
            return;
        _button.Interactable = true;
        if (bought == null)
            _ownedBeforeFailure = owned;
        else
            ShowBought();
    }

    /// <summary>
    /// The backend may have sold the copies although the connection was lost before its answer. Once it is back, the player must not be offered
    /// the same purchase again.
    /// </summary>
    private void ShowIfBought()
    {
        if (_definition != null && CountOwned(_definition) > _ownedBeforeFailure)
            ShowBought();
    }

    private void ShowBought()
    {
        Close();
        InventoryController.Instance!.ShowNewItem();
    }

    private static int CountOwned(ZenkInventoryItemDefinition definition) =>
        Manager.GetItems().Count(item => item.DefinitionId == definition.Id);

    /// <summary>Offers the missing amount in a second popup. This one stays open below it.</summary>
    private void OpenCurrencyPopup(float missing)
    {
        if (_currency == Currency.Gold)
            GoldCurrencyController.Instance!.Open(missing, this);
        else
            CoinCurrencyController.Instance!.Open(missing, this);
    }
}
