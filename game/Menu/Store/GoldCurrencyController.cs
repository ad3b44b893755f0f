/*
 * Connects four pack views to their product ids and runs one purchase at a time. Both OpenFrom and
 * Open check that a store is available. The amount the player lacks passes through a field to
 * OnOpen, which hands it to the line about missing funds. While the page is open, a routine
 * rereads the price and availability of each pack once a second, so that a pack becomes clickable
 * without reopening.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Gives the free gold of each day, in packs. If no store is available, it shows a message instead of opening.</summary>
public sealed class GoldCurrencyController : PopupTabController<GoldCurrencyController>
{
    [Field]
    private GoldCurrencyPackView _goldPack100 = null!;

    [Field]
    private GoldCurrencyPackView _goldPack500 = null!;

    [Field]
    private GoldCurrencyPackView _goldPack1000 = null!;

    [Field]
    private GoldCurrencyPackView _goldPack3000 = null!;

    [Field]
    private Label _notEnoughFundsText = null!;

    [Field]
    private Color _goldColor;

    /// <summary>Shows how much free gold there is.</summary>
    [Field]
    private Label _freeGoldText = null!;

    /// <summary>
    /// While true, it blocks both a second purchase and the close button.
    /// </summary>
    private bool _purchasing;
    /// <summary>
    /// Has to be set before the page opens, since OnOpen reads it. At 0, the line about missing
    /// funds stays hidden.
    /// </summary>
    private float _missingAmount;
    private NotEnoughFunds _notEnoughFunds = null!;

    /// <summary>
    /// The one place that pairs views with products; click handlers and price updates both go
    /// through it.
    /// </summary>
    private (GoldCurrencyPackView View, string ProductId)[] Packs =>
        [
            (_goldPack100, ProductIds.GoldPack100),
            (_goldPack500, ProductIds.GoldPack500),
            (_goldPack1000, ProductIds.GoldPack1000),
            (_goldPack3000, ProductIds.GoldPack3000),
        ];

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _notEnoughFunds = new(_notEnoughFundsText, Currency.Gold, "G", _goldColor);
        foreach (var (view, productId) in Packs)
            view.ClickAction = () => BuyInApp(productId);
    }

    /// <param name="missingAmount">The amount of gold that the player needs for a purchase.</param>
    public void Open(float missingAmount, IHasCloseButton? parent)
    {
        _missingAmount = missingAmount;
        OpenFrom(parent);
    }

    public override void OpenFrom(IHasCloseButton? owner)
    {
        // If the page doesn't open, OnClose won't clear the amount. It is reset here, or a later
        // opening would show an outdated one.
        if (InAppManager.Instance.CheckAvailable())
            base.OpenFrom(owner);
        else
            _missingAmount = 0;
    }

    public override void Open()
    {
        if (InAppManager.Instance.CheckAvailable())
            base.Open();
    }

    protected override void OnOpen()
    {
        // Shown at once, because the routine started next waits a second before its first update.
        ShowPrices();
        StartRoutine(CountDown());
        _freeGoldText.Text =
            FreeGold.PerDay == 0 ? Texts.Get("Store/NoFreeGold") : TextUtils.Format(Texts.Get("Store/FreeGold"), FreeGold.PerDay);
        _notEnoughFunds.Show(_missingAmount);
    }

    /// <summary>Updates the time until each pack is available.</summary>
    private IEnumerator CountDown()
    {
        yield return new WaitSeconds(1);
        // The routine ends by itself at the first check after the page was closed.
        while (IsOpened)
        {
            ShowPrices();
            yield return new WaitSeconds(1);
        }
    }

    private void ShowPrices()
    {
        var store = InAppManager.Instance;
        foreach (var (view, productId) in Packs)
            view.SetPrice(store.GetLocalizedPrice(productId), store.CanPurchase(productId));
    }

    protected override void OnClose()
    {
        _missingAmount = 0;
        _notEnoughFunds.Hide();
    }

    public override void CloseFromButton()
    {
        // Stops just the button. Code can still call Close during a purchase, which is why the
        // purchase callback checks IsOpened.
        if (!_purchasing)
            Close();
    }

    /// <summary>Buys a pack of gold. The backend then updates the player's balance.</summary>
    public void BuyInApp(string productId)
    {
        if (_purchasing)
            return;
        _purchasing = true;
        PurchaseWithDialogs.Buy(
            productId,
            _ =>
            {
                // The outcome doesn't matter here: the page is unblocked and the packs are
                // refreshed after a failure too.
                _purchasing = false;
                if (IsOpened)
                    ShowPrices();
            },
            AnalyticsEvents.SendGoldPurchaseError
        );
    }
}
