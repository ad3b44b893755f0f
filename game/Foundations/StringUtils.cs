using System.Globalization;

namespace Korvanth.Vashmere.Common;

/// <summary>Formats the short times that a match shows. Whole hours are dropped.</summary>
public static class StringUtils
{
    /// <summary>For example "02:05".</summary>
    public static string FormatTwoDigit(double seconds)
    {
        var span = Span(seconds);
        return $"{TwoDigit(span.Minutes)}:{TwoDigit(span.Seconds)}";
    }

    public static string TwoDigit(int number) => (number < 10 ? "0" : "") + number.ToString(CultureInfo.InvariantCulture);

    /// <summary>For example "4...".</summary>
    public static string FormatWithDots(double seconds) => $"{Span(seconds).Seconds}...";

    private static TimeSpan Span(double seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero));
}
