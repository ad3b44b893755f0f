/*
 * Shows the time left on the offer and opens its dialog on a click. Opening the banner writes the
 * time once, then a routine renews it every second while the banner is open.
 */
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Offers;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>A banner that opens the special offer and shows its remaining time.</summary>
public sealed class SpecialOfferPromoController : FrameController
{
    [Field]
    private Button _button = null!;

    [Field]
    private Label _untilTimeText = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _button.Clicked += OpenOffer;
    }

    private static void OpenOffer()
    {
        // The store check comes first because it tells the player when there is no store. The
        // offer is looked up again, since it may have run out while the banner was open.
        if (InAppManager.Instance.CheckAvailable() && SpecialOfferManager.Instance.GetActiveOffer() is { } offer)
            SpecialOfferDialog.Instance!.Open(offer);
    }

    protected override void OnOpen()
    {
        if (SpecialOfferManager.Instance.GetActiveOffer() is not { } offer)
            return;
        ShowTimeLeft(offer);
        StartRoutine(CountDown(offer));
    }

    protected override void OnClose() { }

    private IEnumerator CountDown(ZenkSpecialOffer offer)
    {
        // Waits before writing, as the time was already shown on opening. After the offer's end
        // the text stays at a duration of zero.
        do
        {
            yield return new WaitSeconds(1);
            ShowTimeLeft(offer);
        } while (IsOpened);
    }

    private void ShowTimeLeft(ZenkSpecialOffer offer) =>
        _untilTimeText.Text = TimeUtils.FormatDuration(SpecialOfferManager.RemainingMilliseconds(offer));
}
