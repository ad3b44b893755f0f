using System.Globalization;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Formats and parses prices and balances, so that they look the same on all screens.</summary>
public static class MarketPriceText
{
    /// <summary>Returns a text such as "12.50".</summary>
    public static string Format(float price) => price.ToString("0.00");

    /// <summary>Returns the price as rich text, with a smaller fraction.</summary>
    public static string FormatSized(float price) =>
        TextUtils.Format(price < 1 ? "<size=33>{0:0.##}</size>" : "<size=28><size=33>{0:0.</size>##}</size>", price);

    /// <summary>Returns a text such as "12.50 G".</summary>
    public static string FormatGold(float price) => Format(price) + " G";

    /// <summary>
    /// Parses a price that a player has typed. A comma is a decimal point, as on many keyboards. But "1,500" is no price, because some
    /// players mean 1500.
    /// </summary>
    public static bool TryParse(string text, out float price)
    {
        price = 0;
        const int longestFraction = 2;
        var comma = text.IndexOf(',');
        return (comma < 0 || text.Length - comma - 1 <= longestFraction)
            && float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out price)
            && float.IsFinite(price);
    }
}
