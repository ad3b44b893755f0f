/*
 * Keeps the player's special offers in an array that Load replaces as a whole and GetSpecialOffers
 * hands out uncopied. Between loads, a processed in-app purchase lowers the count of the offer
 * with the same product id. The constructor subscribes to the inventory service, so that service
 * must be created first.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Events;
using Korvanth.Zenk.Offers.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Offers;

/// <summary>The player's special offers. A used offer disappears.</summary>
public sealed class ZenkSpecialOffersService : ZenkService<ZenkSpecialOffersService>
{
    private readonly SpecialOffersRemoteService _specialOffersRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private volatile ZenkSpecialOffer[] _specialOffers = [];

    public ZenkSpecialOffersService() => ZenkInventoryService.Instance!.InAppProcessedEvent.AddListener(OnInAppProcessed);

    public override void Load() =>
        _specialOffers = SpecialOfferMapper.Instance.ToOriginalArray(
            _specialOffersRemoteService.GetSpecialOffers(new GetSpecialOffersRequest(), default).SpecialOffers
        );

    public ZenkSpecialOffer[] GetSpecialOffers() => _specialOffers;

    private void OnInAppProcessed(InAppProcessedEventArgs purchase)
    {
        var offers = _specialOffers;
        if (Array.Find(offers, offer => offer.InAppOffer?.ProductId == purchase.ProductId) is not { OffersCount: > 0 } taken)
            return;
        taken.OffersCount--;
        // Builds a new array, so a reader that is going through the old one isn't disturbed. A
        // count of 2 becomes 1 and the offer stays; 1 becomes 0 and it goes.
        if (taken.OffersCount == 0)
            _specialOffers = Array.FindAll(offers, offer => offer != taken);
    }
}
