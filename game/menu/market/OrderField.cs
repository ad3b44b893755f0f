namespace Korvanth.Vashmere.Main.Market;

/// <summary>What the list of trades is ordered by.</summary>
public enum OrderField
{
    /// <summary>Any order, another one each time.</summary>
    None = 0,
    SkinValue = 1,
    Price = 2,
}

public enum OrderType
{
    Desc = 0,
    Asc = 1,
}
