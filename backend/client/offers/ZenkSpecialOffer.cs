using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Offers;

public enum ZenkOfferType
{
    InappPurchase = 0,
    Store = 1,
}

/// <summary>Something to be had for a while only. By its type it is one of the two kinds below.</summary>
public sealed class ZenkSpecialOffer
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public ZenkOfferType Type { get; set; }
    public ZenkInAppOffer? InAppOffer { get; set; }
    public ZenkStoreOffer? StoreOffer { get; set; }

    /// <summary>0 when it has no end.</summary>
    public long DateUntil { get; set; }

    /// <summary>How often it can still be taken; 0 when that is not limited.</summary>
    public int OffersCount { get; set; }
}

/// <summary>Bought in the device's store.</summary>
public sealed record ZenkInAppOffer(string ProductId, ZenkRewardInfo Reward);

/// <summary>Bought with the game's own currencies.</summary>
public sealed record ZenkStoreOffer(string ItemPackId, ZenkCurrencyAmount[] CurrencyAmounts, ZenkRewardInfo Reward);
