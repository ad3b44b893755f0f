using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>A banner that tells the player about a completed purchase or sale. It is shown on top of all pages.</summary>
public sealed class MarketplaceNotificationView : BannerView
{
    [Field]
    private InventoryPreviewImage _image = null!;

    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _actionText = null!;

    [Field]
    private Label _partnerDetailsText = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private Button _closeButton = null!;

    protected override void OnCreated() => _closeButton.Clicked += Hide;

    /// <summary>Shows the deal. Does nothing if the request was cancelled or has failed.</summary>
    public void Show(ZenkMarketplaceClosedRequest request)
    {
        if (request.Reason != ZenkMarketplaceClosingReason.SuccessTransaction)
            return;
        var items = InventoryManager.Instance;
        _image.ShowDefinitionPreview(request.Definition!);
        _titleText.Color = items.GetItemColor(request.Definition!);
        _titleText.Text = items.GetDisplayName(request.Definition!);
        var deal = request.IsSaleRequest ? "Sale" : "Purchase";
        _actionText.Text = Texts.Get(request.IsSaleRequest ? "Marketplace/NotificationWasSold" : "Marketplace/NotificationWasPurchased");
        _partnerDetailsText.Text =
            $"{TextUtils.CleanText(request.Partner?.Name ?? "")} {Texts.Get($"Marketplace/Notification{deal}Details")} ";
        _priceText.Text = MarketPriceText.FormatGold(request.Price);
        Show();
    }
}
