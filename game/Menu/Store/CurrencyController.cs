/*
 * Mirrors two balances of the inventory into labels and opens the matching currency page when a
 * button is clicked. Opening shows the current values at once and then subscribes to changes;
 * closing unsubscribes. Labels and buttons are optional, so a layout can leave some of them out.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Shows the player's coins and gold. It is always visible, but updates only while it is open.</summary>
public sealed class CurrencyController : Controller
{
    [Field]
    private Label? _coinsText;

    [Field]
    private Label? _goldText;

    [Field]
    private Button? _coinsButton;

    [Field]
    private Button? _goldButton;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        if (_coinsButton != null)
            _coinsButton.Clicked += () => CoinCurrencyController.Instance!.Open();
        if (_goldButton != null)
            _goldButton.Clicked += () => GoldCurrencyController.Instance!.Open();
    }

    /// <summary>
    /// Empty, like SetVisible below, so that opening and closing don't change how the display
    /// looks.
    /// </summary>
    protected override void SetupCanvasGroup() { }

    public override void SetVisible(bool visible) { }

    protected override void OnOpen()
    {
        Refresh();
        InventoryManager.Instance.CurrenciesUpdated += Refresh;
    }

    protected override void OnClose()
    {
        // The manager may already be gone, for example at shutdown, and then there is nothing to
        // unsubscribe from.
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= Refresh;
    }

    private void Refresh()
    {
        if (_coinsText != null)
            _coinsText.Text = MarketPriceText.FormatSized(InventoryManager.Instance.GetCoins());
        if (_goldText != null)
            _goldText.Text = MarketPriceText.FormatSized(InventoryManager.Instance.GetGold());
    }
}
