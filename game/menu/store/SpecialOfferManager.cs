/*
 * Holds the player's offer, drops it when it runs out and leads its purchase through the store.
 * Screens ask for the active offer, pass it to the purchase and listen for the change event. One
 * flag covers the time from the start of a purchase to its callback, so that only one runs at
 * once.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Offers;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The one offer that the player has for a short time, and its purchase. It is read once, after the player has signed in.</summary>
public sealed class SpecialOfferManager : Singleton<SpecialOfferManager>
{
    private ZenkSpecialOffer? _offer;

    /// <summary>The offer has been bought, or its time is up.</summary>
    public event Action? OffersChanged;

    public bool IsBuying { get; private set; }

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        // Only the first offer counts; without any, the field stays null and each frame returns at
        // once.
        _offer = ZenkSpecialOffersService.Instance!.GetSpecialOffers().FirstOrDefault();
        if (_offer != null)
            EngineLog.Info($"OFFER UNTIL {_offer.DateUntil}");
    }

    protected override void OnFrame()
    {
        if (_offer == null || HasActiveOffer())
            return;
        // Cleared before the event, so that listeners already find no offer and the next frame
        // doesn't raise it again.
        _offer = null;
        OffersChanged?.Invoke();
    }

    public bool HasActiveOffer() => _offer is { OffersCount: >= 1 } && _offer.DateUntil >= TimeUtils.GetUnixTimeMilliseconds();

    public ZenkSpecialOffer? GetActiveOffer() => HasActiveOffer() ? _offer : null;

    /// <summary>
    /// Never negative: an offer that ended 2500 ms ago gives 0.
    /// </summary>
    public static long RemainingMilliseconds(ZenkSpecialOffer offer) => Math.Max(0, offer.DateUntil - TimeUtils.GetUnixTimeMilliseconds());

    /// <param name="onSuccess">after the others have been told</param>
    public void BuyOffer(ZenkSpecialOffer? offer, Action? onSuccess = null)
    {
        if (IsBuying || offer is not { OffersCount: > 0, InAppOffer: { } inAppOffer })
            return;
        // Set before the purchase starts, because the store can call back at once when it fails.
        // Set afterwards, the flag would stay true and block later purchases.
        IsBuying = true;
        var waiting = Dialogs.ShowProgress(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait"));
        InAppManager.Instance.Purchase(
            inAppOffer.ProductId,
            result =>
            {
                // Reset on failure as well, and before anyone is told, so listeners see the
                // purchase as over and the player can try again.
                IsBuying = false;
                waiting.IfAlive()?.Hide();
                if (!result.Success)
                {
                    Report(result);
                    return;
                }
                OffersChanged?.Invoke();
                onSuccess?.Invoke();
            }
        );
    }

    private static void Report(PurchaseResult result)
    {
        // Players who cancel know it themselves: they get no message, and no error is sent to
        // analytics.
        if (result.Reason == PurchaseFailureReason.UserCancelled)
            return;
        var details = $"{result.Reason} ({result.Message})";
        Dialogs.Message(Texts.Get("Common/RequestFailed"), TextUtils.Format(Texts.Get("Inventory/InAppErrorProcess"), details));
        AnalyticsEvents.SendSpecialOfferPurchaseError(result.Reason);
    }
}
