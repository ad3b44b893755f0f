using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Offers;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>
/// Knows the player's special offer, which is available for a short time, and buys it. The offer is read once after the sign-in.
/// </summary>
public sealed class SpecialOfferManager : Singleton<SpecialOfferManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(SpecialOfferManager));

    private ZenkSpecialOffer? _offer;

    /// <summary>Raised when the offer was bought or has expired.</summary>
    public event Action? OffersChanged;

    public bool IsBuying { get; private set; }

    protected override void Initialize()
    {
        SceneObject.KeepAcrossScenes();
        _offer = ZenkSpecialOffersService.Instance!.GetSpecialOffers().FirstOrDefault();
        if (_offer != null)
            _log.Info($"OFFER UNTIL {_offer.DateUntil}");
    }

    protected override void OnFrame()
    {
        if (_offer == null || HasActiveOffer())
            return;
        _offer = null;
        OffersChanged?.Invoke();
    }

    public bool HasActiveOffer() => _offer is { OffersCount: >= 1 } && _offer.DateUntil >= TimeUtils.GetUnixTimeMilliseconds();

    public ZenkSpecialOffer? GetActiveOffer() => HasActiveOffer() ? _offer : null;

    public static long RemainingMilliseconds(ZenkSpecialOffer offer) => Math.Max(0, offer.DateUntil - TimeUtils.GetUnixTimeMilliseconds());

    /// <param name="onSuccess">Runs after <see cref="OffersChanged"/>.</param>
    public void BuyOffer(ZenkSpecialOffer? offer, Action? onSuccess = null)
    {
        if (IsBuying || offer is not { OffersCount: > 0, InAppOffer: { } inAppOffer })
            return;
        IsBuying = true;
        PurchaseWithDialogs.Buy(
            inAppOffer.ProductId,
            isBought =>
            {
                IsBuying = false;
                if (!isBought)
                    return;
                OffersChanged?.Invoke();
                onSuccess?.Invoke();
            },
            AnalyticsEvents.SendSpecialOfferPurchaseError
        );
    }
}
