namespace Korvanth.Zenk.Server.Market;

/// <summary>Converts prices between fractions and hundredths.</summary>
internal static class Money
{
    /// <summary>The share of the price that the seller does not get.</summary>
    public const decimal Commission = 0.1m;
    public const long SmallestCommission = 1;

    public static long ToCents(float price)
    {
        var cents = Math.Round((double)price * 100);
        return cents > 0 && price < MarketLimits.Price && ToPrice((long)cents) == price ? (long)cents : throw Refused.WrongPrice;
    }

    public static float ToPrice(long cents) => (float)(cents / 100.0);

    public static long GetCommission(long cents) =>
        Math.Max(SmallestCommission, (long)Math.Round(cents * Commission, MidpointRounding.ToEven));
}
