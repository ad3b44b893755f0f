using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Offers;

public enum ZenkOfferType
{
    InappPurchase = 0,
    Store = 1,
}

/// <summary>A special offer with a limited duration. Its type decides between the two kinds below.</summary>
public sealed class ZenkSpecialOffer
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public ZenkOfferType Type { get; set; }
    public ZenkInAppOffer? InAppOffer { get; set; }
    public ZenkStoreOffer? StoreOffer { get; set; }

    /// <summary>0 without an end.</summary>
    public long DateUntil { get; set; }

    /// <summary>The remaining number of purchases. 0 without a limit.</summary>
    public int OffersCount { get; set; }
}

/// <summary>Bought with real money.</summary>
public sealed record ZenkInAppOffer(string ProductId, ZenkRewardInfo Reward);

/// <summary>Bought with the game's currencies.</summary>
public sealed record ZenkStoreOffer(string ItemPackId, ZenkCurrencyAmount[] CurrencyAmounts, ZenkRewardInfo Reward);
