using System.Globalization;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Prices and balances, alike everywhere.</summary>
public static class MarketPriceText
{
    /// <summary>"12.50"</summary>
    public static string Format(float price) => price.ToString("0.00");

    /// <summary>With marks for a label: the fraction is smaller than the whole number before it.</summary>
    public static string FormatSized(float price) =>
        TextUtils.Format(price < 1 ? "<size=33>{0:0.##}</size>" : "<size=28><size=33>{0:0.</size>##}</size>", price);

    /// <summary>"12.50 G"</summary>
    public static string FormatGold(float price) => Format(price) + " G";

    /// <summary>What a player has typed, in their own way of writing numbers. There are no signs between thousands: "1,5" never means 15.</summary>
    public static bool TryParse(string text, out float price) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.CurrentCulture, out price) && float.IsFinite(price);
}
