namespace Korvanth.Zenk.Server.Market;

/// <summary>Converts prices between fractions and hundredths.</summary>
internal static class Money
{
    private const long Highest = 1_000_000_00;
    private const long SmallestCommission = 1;

    public static long ToCents(float price)
    {
        var cents = Math.Round((double)price * 100);
        return cents > 0 && cents < Highest && ToPrice((long)cents) == price ? (long)cents : throw Refused.WrongPrice;
    }

    public static float ToPrice(long cents) => (float)(cents / 100.0);

    /// <summary>The share of the price that the seller does not get.</summary>
    public static long GetCommission(long cents) => Math.Max(SmallestCommission, (long)Math.Round(cents * 0.1m, MidpointRounding.ToEven));
}
