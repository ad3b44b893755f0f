using Korvanth.Zenk.Api;

namespace Korvanth.Vashmere.Items;

/// <summary>The currencies, with the ids that the backend uses.</summary>
public enum Currency
{
    None = 0,
    Coins = CurrencyIds.Coins,
    Gold = CurrencyIds.Gold,
}
