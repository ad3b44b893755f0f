/*
 * Describes the starter offer and decides whether a player can still get it. PurchaseService asks
 * IsOpen before a sale and then writes the receipt that closes the offer.
 */
using Korvanth.Zenk.Server.Inventory;

namespace Korvanth.Zenk.Server.Shop;

/// <summary>The special offer for new players. It can be used once during the first week.</summary>
internal sealed class OffersService(Backend backend) : Service(backend), ISpecialOffersRemoteService
{
    public const string Product = "special_offer_start";
    private const long Duration = 7L * 24 * 60 * 60 * 1000;

    /// <summary>
    /// PurchaseService hands out this same bundle, so the offer shown and the goods given agree.
    /// </summary>
    public static readonly Bundle Reward = new(0, 500, 301);

    public GetSpecialOffersResponse GetSpecialOffers(GetSpecialOffersRequest request, CancellationToken ct)
    {
        if (!Backend.SellsPacks || !IsOpen(Me))
            return new GetSpecialOffersResponse();
        return new GetSpecialOffersResponse
        {
            SpecialOffers =
            {
                new SpecialOffer
                {
                    Id = Product,
                    Name = "Starter pack",
                    Type = OfferType.InappPurchase,
                    InappOffer = new InAppOffer { ProductId = Product, Reward = Reward.Describe() },
                    DateUntil = GetEnd(Me),
                    OffersCount = 1,
                },
            },
        };
    }

    /// <summary>
    /// The end is exclusive: a player registered at time 0 has the offer until just before
    /// 604800000. A receipt for the product closes it earlier.
    /// </summary>
    public bool IsOpen(string player) =>
        GetEnd(player) > Now && !Db.Any($"SELECT 1 FROM receipt WHERE player = {player} AND product = {Product}");

    private long GetEnd(string player) => Db.Long($"SELECT registered FROM player WHERE id = {player}") + Duration;
}
