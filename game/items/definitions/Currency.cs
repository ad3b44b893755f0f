namespace Korvanth.Vashmere.Items;

/// <summary>The currencies, with the ids that the backend uses.</summary>
public enum Currency
{
    None = 0,
    Coins = 101,
    Gold = 102,
}
