namespace Korvanth.Vashmere.Items;

/// <summary>The backend's numbers for money.</summary>
public enum Currency
{
    None = 0,
    Coins = 101,
    Gold = 102,
}
