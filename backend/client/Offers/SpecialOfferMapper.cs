/*
 * Turns a special offer message into the client's offer, filling either the in-app or the store
 * part according to its type.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Offers.Mappers;

public sealed class SpecialOfferMapper : MessageMapper<SpecialOffer, ZenkSpecialOffer>
{
    public static readonly SpecialOfferMapper Instance = new();

    public override ZenkSpecialOffer ToOriginal(SpecialOffer proto)
    {
        // Negative limits become 0, which the offer reads as no end or no limit: a DateUntil of -1
        // gives 0.
        var offer = new ZenkSpecialOffer
        {
            Id = proto.Id,
            Name = proto.Name,
            Type = EnumMapper<OfferType, ZenkOfferType>.ToOriginal(proto.Type),
            DateUntil = Math.Max(0, proto.DateUntil),
            OffersCount = Math.Max(0, proto.OffersCount),
        };
        // Only the part that belongs to the type is read, as the message may lack the other; that
        // property stays null.
        if (offer.Type == ZenkOfferType.InappPurchase)
            offer.InAppOffer = new ZenkInAppOffer(
                proto.InappOffer.ProductId,
                ZenkRewardInfoMapper.Instance.ToOriginal(proto.InappOffer.Reward)
            );
        else
            offer.StoreOffer = new ZenkStoreOffer(
                proto.StoreOffer.ItemPackId,
                CurrencyAmountMapper.Instance.ToOriginalArray(proto.StoreOffer.CurrencyAmounts),
                ZenkRewardInfoMapper.Instance.ToOriginal(proto.StoreOffer.Reward)
            );
        return offer;
    }
}
