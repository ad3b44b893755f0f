/*
 * Displays the demand for one trade: Show takes the whole trade and overwrites both labels, while
 * OrderButton leaves the click to the owner of the view.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>Shows the number of purchase requests for the item and the highest price in them.</summary>
public sealed class TradePurchasesView : View
{
    [Field]
    private Label _text = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private Button _orderButton = null!;

    public Button OrderButton => _orderButton;

    public void Show(ZenkMarketplaceTrade trade)
    {
        var hasRequests = trade.PurchasesCount > 0;
        // With a count of 0 only the sentence for no requests stays visible, so the price written
        // below is not seen.
        _priceText.SceneObject.SetActive(hasRequests);
        _priceText.Text = MarketPriceText.FormatGold(trade.PurchasePrice);
        _text.Text = hasRequests
            ? TextUtils.Format(Texts.Get("Marketplace/PurchaseRequests"), trade.PurchasesCount)
            : Texts.Get("Marketplace/PurchaseRequestsIsEmpty");
    }
}
