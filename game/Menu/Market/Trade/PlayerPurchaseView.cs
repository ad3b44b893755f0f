/*
 * Switches between an empty state and the details of one purchase request, depending on what is
 * passed to Show. The view does not handle clicks on CancelButton itself but exposes the button to
 * its owner.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>Shows the player's own purchase request for the item.</summary>
public sealed class PlayerPurchaseView : View
{
    [Field]
    private SceneObject _emptyState = null!;

    [Field]
    private Label _text = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private Button _cancelButton = null!;

    /// <summary>Visible until the backend has processed the request.</summary>
    [Field]
    private SceneObject _processingState = null!;

    public Button CancelButton => _cancelButton;

    /// <param name="request">Null if the player has none.</param>
    public void Show(ZenkMarketplaceRequest? request)
    {
        // The pattern does not match null, so null goes on to the empty state, while a sale throws
        // before any element has changed.
        if (request is { IsSaleRequest: true })
            throw new ArgumentException("Expected Purchase Request");
        _emptyState.SetActive(request == null);
        _text.SceneObject.SetActive(request != null);
        _priceText.SceneObject.SetActive(request != null);
        // The button is there only for an open request. A processing one shows the processing
        // state instead, and null hides both.
        _cancelButton.SceneObject.SetActive(request is ZenkMarketplaceOpenRequest);
        _processingState.SetActive(request is ZenkMarketplaceProcessingRequest);
        if (request == null)
            return;
        _text.Text = TextUtils.Format(Texts.Get("Marketplace/YouPurchaseRequest"), request.Quantity);
        _priceText.Text = MarketPriceText.FormatGold(request.Price);
    }
}
