/*
 * Draws one offer in a reusable row and passes the player's clicks on. OnCreated connects the
 * buttons once, and SetRequest then replaces the offer and redraws the row as often as needed. The
 * click handlers read the stored offer at the moment of the click, so they follow the latest
 * SetRequest. What the row shows depends on two questions: whether the local player made the
 * offer, and whether a closed request came with it.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>An offer for sale. The player can buy the offers of others and cancel their own.</summary>
public sealed class TradeSaleItemView : View
{
    [Field]
    private Panel _backgroundImage = null!;

    [Field]
    private AvatarImage _avatarImage = null!;

    /// <summary>Opens the seller's profile.</summary>
    [Field]
    private Button _sellerButton = null!;

    [Field]
    private Label _sellerText = null!;

    [Field]
    private Label _inventoryItemNameText = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private Button _buyButton = null!;

    [Field]
    private Button _cancelButton = null!;

    /// <summary>Shows whether a closed offer was sold or cancelled.</summary>
    [Field]
    private Label _closedText = null!;

    /// <summary>Contains the whole row. It becomes transparent when the offer is closed.</summary>
    [Field]
    private CanvasGroup _content = null!;

    [Field]
    private Color _localPlayerColor;

    [Field]
    private StickerMarkers? _stickerMarkers;

    /// <summary>
    /// Background colour for the offers of other players. It has to be read before SetRequest first
    /// tints the row.
    /// </summary>
    private Color _defaultColor;
    private ZenkMarketplaceOpenRequest _request = null!;

    public Action<ZenkMarketplaceOpenRequest>? BuyHandler { get; set; }
    public Action<ZenkMarketplaceOpenRequest>? CancelHandler { get; set; }

    protected override void OnCreated()
    {
        _sellerButton.Clicked += () => _ = AsyncDialogs.AsyncComplete(ProfileManager.Instance.ShowPlayerProfileAsync(_request.Creator!.Id));
        // Without a handler the click does nothing. The row itself sends no purchase.
        _buyButton.Clicked += () => BuyHandler?.Invoke(_request);
        _cancelButton.Clicked += () => CancelHandler?.Invoke(_request);
        _defaultColor = _backgroundImage.Color;
        if (_stickerMarkers != null)
            _stickerMarkers.Initialize();
    }

    /// <param name="closed">Null while the offer is open.</param>
    public void SetRequest(ZenkMarketplaceOpenRequest request, ZenkMarketplaceClosedRequest? closed)
    {
        _request = request;
        var isOwn = request.Creator!.IsLocal();
        _sellerButton.Interactable = !isOwn;
        _avatarImage.SetAvatar(request.Creator!.Avatar);
        _sellerText.Text = isOwn ? Texts.Get("Common/You") : TextUtils.CleanText(request.Creator!.Name);
        _inventoryItemNameText.Text = InventoryManager.Instance.GetFullDisplayName(request.Definition!);
        _priceText.Text = MarketPriceText.FormatGold(request.Price);
        // Both cases assign a colour, because a row that showed the player's own offer can show
        // someone else's next.
        _backgroundImage.Color = isOwn ? _localPlayerColor : _defaultColor;
        // An open offer of the player's own has only the cancel button, an open offer of another
        // only the buy button. A closed offer has neither: the note appears and the content fades
        // to 0.45.
        _cancelButton.SceneObject.SetActive(closed == null && isOwn);
        _buyButton.SceneObject.SetActive(closed == null && !isOwn);
        _closedText.SceneObject.SetActive(closed != null);
        _content.Alpha = closed == null ? 1 : 0.45f;
        if (closed != null)
            _closedText.Text = GetClosedText(closed);
        if (_stickerMarkers != null)
            _stickerMarkers.SetStickers(request.ItemProperties!);
    }

    /// <summary>
    /// Reasons other than SuccessTransaction and None read as cancelled.
    /// </summary>
    public static string GetClosedText(ZenkMarketplaceClosedRequest request) =>
        request.Reason switch
        {
            ZenkMarketplaceClosingReason.SuccessTransaction => Texts.Get("Marketplace/Sold"),
            ZenkMarketplaceClosingReason.None => "None",
            _ => Texts.Get("Marketplace/Canceled"),
        };
}
