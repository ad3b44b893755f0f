/*
 * Fills a list row from a closed request: the item through the inherited BindDefinition, then
 * partner, date and price. The partner appears only if the request ended in a successful
 * transaction.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

public sealed class ClosedRequestItemView : MarketItemView
{
    [Field]
    private AvatarImage _partnerAvatar = null!;

    /// <summary>Contains the partner's avatar and its frame.</summary>
    [Field]
    private SceneObject _partnerFrame = null!;

    [Field]
    private Label _partnerName = null!;

    [Field]
    private Label _dateText = null!;

    [Field]
    private Label _priceText = null!;

    public void SetRequest(ZenkMarketplaceClosedRequest request)
    {
        BindDefinition(request.Definition!);
        var isDeal = request.Reason == ZenkMarketplaceClosingReason.SuccessTransaction;
        // Visibility is set in both cases, so a row that is bound again doesn't keep the state of
        // its previous request.
        _partnerFrame.SetActive(isDeal);
        _partnerName.SceneObject.SetActive(isDeal);
        if (isDeal)
        {
            // Even a deal may have no partner data. The avatar then gets null and the name is
            // empty.
            _partnerAvatar.SetAvatar(request.Partner?.Avatar);
            _partnerName.Text = TextUtils.CleanText(request.Partner?.Name ?? "");
        }
        _dateText.Text = TimeUtils.FormatShortDateTime(request.CloseDate);
        _priceText.Text = MarketPriceText.Format(request.Price);
    }
}
