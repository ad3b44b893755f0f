namespace Korvanth.Vashmere.Main.Market;

/// <summary>The property by which the list of trades is sorted.</summary>
public enum OrderField
{
    /// <summary>A new random order at each load.</summary>
    None = 0,
    SkinValue = 1,
    Price = 2,
}

public enum OrderType
{
    Desc = 0,
    Asc = 1,
}
