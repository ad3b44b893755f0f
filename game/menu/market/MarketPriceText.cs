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
    /// Parses a number in the player's own format. Separators between thousands are not allowed, so that "1,5" never means 15.
    /// </summary>
    public static bool TryParse(string text, out float price) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.CurrentCulture, out price) && float.IsFinite(price);
}
