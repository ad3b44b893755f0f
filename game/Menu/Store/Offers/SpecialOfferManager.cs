/*
 * Polls the first special offer each frame and raises an event when it becomes active or stops
 * being so, which needs no timer for the expiry. A successful purchase raises the same event
 * directly. BuyOffer lets one purchase run at a time, and IsBuying tells the dialog when it must
 * stay open.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Offers;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Knows the player's special offer, which is available for a short time, and buys it.</summary>
public sealed class SpecialOfferManager : Singleton<SpecialOfferManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(SpecialOfferManager));

    /// <summary>
    /// The state that listeners were last told about, compared with the current one on each frame.
    /// </summary>
    private bool _wasActive;

    /// <summary>Raised when the offer was bought or has expired.</summary>
    public event Action? OffersChanged;

    public bool IsBuying { get; private set; }

    /// <summary>Every new connection loads it again.</summary>
    private static ZenkSpecialOffer? Offer => ZenkSpecialOffersService.Instance?.GetSpecialOffers().FirstOrDefault();

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        _wasActive = HasActiveOffer();
        if (Offer is { } offer)
            _log.Info($"OFFER UNTIL {offer.DateUntil}");
    }

    protected override void OnFrame()
    {
        if (HasActiveOffer() == _wasActive)
            return;
        // The two states differ at this point, so flipping the old one gives the current one.
        _wasActive = !_wasActive;
        OffersChanged?.Invoke();
    }

    public bool HasActiveOffer() => GetActiveOffer() != null;

    /// <summary>
    /// Needs at least one offer left and an end that hasn't passed. With an end at 5000, the offer
    /// is still active at 5000 with 0 milliseconds remaining, and inactive at 5001.
    /// </summary>
    public ZenkSpecialOffer? GetActiveOffer() =>
        Offer is { OffersCount: >= 1 } offer && offer.DateUntil >= TimeUtils.GetUnixTimeMilliseconds() ? offer : null;

    public static long RemainingMilliseconds(ZenkSpecialOffer offer) => Math.Max(0, offer.DateUntil - TimeUtils.GetUnixTimeMilliseconds());

    /// <param name="onSuccess">Runs after <see cref="OffersChanged"/>.</param>
    public void BuyOffer(ZenkSpecialOffer? offer, Action? onSuccess = null)
    {
        // In these cases the call ends silently, and onSuccess doesn't run.
        if (IsBuying || offer is not { OffersCount: > 0, InAppOffer: { } inAppOffer })
            return;
        IsBuying = true;
        PurchaseWithDialogs.Buy(
            inAppOffer.ProductId,
            isBought =>
            {
                // Cleared before the event and the callback, so both already see the purchase as
                // finished.
                IsBuying = false;
                if (!isBought)
                    return;
                // OnFrame may raise the event again if the offer then becomes inactive, so
                // listeners have to cope with repeated calls.
                OffersChanged?.Invoke();
                onSuccess?.Invoke();
            },
            AnalyticsEvents.SendSpecialOfferPurchaseError
        );
    }
}
