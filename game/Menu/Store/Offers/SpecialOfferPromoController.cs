/*
 * Shows a countdown for the active special offer. OnOpen takes the offer from SpecialOfferManager
 * and keeps it in _offer until OnClose; in between, OnFrame runs ShowTimeLeft, which rewrites the
 * label only when the visible part of the time has changed. Clicks go through OpenOffer, which
 * does not use _offer.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Offers;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>A banner that opens the special offer and shows its remaining time.</summary>
public sealed class SpecialOfferPromoController : FrameController
{
    /// <summary>In milliseconds.</summary>
    private const long Day = 86_400_000;

    [Field]
    private Button _button = null!;

    [Field]
    private Label _untilTimeText = null!;

    /// <summary>Shows the item that the offer contains.</summary>
    [Field]
    private InventoryPreviewImage _itemPreview = null!;

    private ZenkSpecialOffer? _offer;
    private long _shownTime;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _button.Clicked += OpenOffer;
    }

    /// <summary>
    /// Asks for the offer again at the click, so an offer that has ended since OnOpen is not opened
    /// from the stored copy.
    /// </summary>
    private static void OpenOffer()
    {
        if (InAppManager.Instance.CheckAvailable() && SpecialOfferManager.Instance.GetActiveOffer() is { } offer)
            SpecialOfferDialog.Instance!.Open(offer);
    }

    protected override void OnOpen()
    {
        _offer = SpecialOfferManager.Instance.GetActiveOffer();
        if (_offer?.InAppOffer?.Reward.Items is [var item, ..])
            _itemPreview.ShowItemPreview(item.ItemDefinitionId);
        // No key of a non-negative remaining time equals -1, so the label is written at each
        // opening.
        _shownTime = -1;
        ShowTimeLeft();
    }

    protected override void OnClose() => _offer = null;

    protected override void OnFrame() => ShowTimeLeft();

    private void ShowTimeLeft()
    {
        if (_offer == null)
            return;
        var left = SpecialOfferManager.RemainingMilliseconds(_offer);
        // Seconds are only shown on the last day.
        var time = left / (left >= Day ? 60_000 : 1000);
        // With 90,000,000 ms left the key is 1500 and changes once a minute; with 59,000 ms it is
        // 59 and changes each second.
        if (time == _shownTime)
            return;
        _shownTime = time;
        _untilTimeText.Text = TimeUtils.FormatDuration(left);
    }
}
