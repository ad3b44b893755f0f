/*
 * Writes one entry of the trade log. An opened or cancelled request takes one line and a completed
 * trade takes two; in each case SetLine writes the first line and shows the view.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Market.Trade;

public sealed class TradeLogView : View
{
    [Field]
    private Label _text1 = null!;

    [Field]
    private SceneObject _secondLine = null!;

    [Field]
    private Label _text2 = null!;

    [Field]
    private Color _priceColor;

    public void ShowOpened(ZenkMarketplaceOpenRequest request) =>
        SetLine("Marketplace/LogOpenRequest", NameOf(request.Creator), FormatPrice(request));

    public void ShowCanceled(ZenkMarketplaceClosedRequest request) =>
        SetLine("Marketplace/LogSaleRequestCanceled", NameOf(request.Creator));

    public void ShowSuccess(ZenkMarketplaceClosedRequest request)
    {
        // The creator of a purchase request is the buyer, and the creator of a sale is the seller.
        // The partner takes the other role.
        var (buyer, seller) = request.IsPurchaseRequest ? (request.Creator, request.Partner) : (request.Partner, request.Creator);
        SetLine("Marketplace/TradeLogSuccess1", NameOf(buyer));
        _text2.Text = TextUtils.Format(Texts.Get("Marketplace/TradeLogSuccess2"), NameOf(seller), FormatPrice(request));
        // This must follow SetLine, which hides the second line.
        ShowSecondLine(true);
    }

    private string FormatPrice(ZenkMarketplaceRequest request) =>
        TextUtils.WrapText(MarketPriceText.FormatGold(request.Price), _priceColor);

    /// <summary>
    /// Without a player the name is empty, and the line is still shown.
    /// </summary>
    private static string NameOf(ZenkPlayer? player) => TextUtils.CleanText(player?.Name ?? "");

    /// <summary>
    /// Goes back to a single line each time, because the view may still show the second line of an
    /// earlier trade.
    /// </summary>
    private void SetLine(string term, params object[] values)
    {
        _text1.Text = TextUtils.Format(Texts.Get(term), values);
        ShowSecondLine(false);
        Show();
    }

    private void ShowSecondLine(bool isShown)
    {
        _secondLine.SetActive(isShown);
    }
}
