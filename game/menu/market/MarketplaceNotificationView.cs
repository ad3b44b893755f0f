/*
 * Shows a closed marketplace request for a few seconds. Show(request) drops requests without a
 * deal, fills the labels and calls Show(), which restarts the timer in _hiding. The timer, the
 * close button and a newer deal all end in Hide, which stops the routine and clears the field.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Tells the player of a deal, wherever they are in the menu. The next deal takes its place.</summary>
public sealed class MarketplaceNotificationView : View
{
    /// <summary>Seconds.</summary>
    [Field]
    private float _animationDuration = 4;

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

    /// <summary>
    /// The running countdown, or null when none is pending.
    /// </summary>
    private Routine? _hiding;

    protected override void OnCreated() => _closeButton.Clicked += Hide;

    /// <summary>Shows nothing if the request has ended without a deal.</summary>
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

    /// <summary>
    /// Hiding first stops the countdown of the previous deal, which would otherwise cut the new one
    /// short.
    /// </summary>
    public override void Show()
    {
        Hide();
        base.Show();
        Transform.SetLast();
        // The routine runs on CoroutineRunner and not on this view, so the view has to stop it
        // itself in Hide and OnDestroyed.
        _hiding = CoroutineRunner.Instance.StartRoutine(HideLater());
    }

    public override void Hide()
    {
        CoroutineRunner.Instance.StopRoutine(_hiding);
        _hiding = null;
        base.Hide();
    }

    /// <summary>
    /// Without this the countdown could outlive the view and call Hide on a destroyed object.
    /// </summary>
    protected override void OnDestroyed() => CoroutineRunner.Instance.StopRoutine(_hiding);

    private IEnumerator HideLater()
    {
        yield return new WaitSeconds(_animationDuration);
        // Cleared before Hide, so that Hide does not try to stop the routine that is calling it.
        _hiding = null;
        Hide();
    }
}
