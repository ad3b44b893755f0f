/*
 * Fills one row of the list of requests with the item, quantity, price and a mark for requests
 * that are still processing.
 */
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

public sealed class OpenRequestItemView : MarketItemView
{
    [Field]
    private Label _countText = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private SceneObject _progressIndicator = null!;

    public void SetRequest(ZenkMarketplaceRequest request)
    {
        BindDefinition(request.Definition!);
        // A sale counts as 1 piece whatever its Quantity says, while a purchase of 5 shows 5.
        _countText.Text = TextUtils.Format(Texts.Get("Marketplace/QuantityPcs"), request.IsPurchaseRequest ? request.Quantity : 1);
        _priceText.Text = MarketPriceText.Format(request.Price);
        _progressIndicator.SetActive(request is ZenkMarketplaceProcessingRequest);
    }
}
