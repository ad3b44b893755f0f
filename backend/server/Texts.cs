using System.Globalization;
using System.Text;

namespace Korvanth.Zenk.Server;

/// <summary>Texts that players write. Their markup stays: the client cleans what it shows.</summary>
internal static class Texts
{
    public const int LongestChatLine = 1000;

    public static string Clean(string text, int longest, int shortest = 1)
    {
        var clean = string.Concat(text.EnumerateRunes().Where(IsVisible)).Trim();
        return clean.Length >= shortest && clean.Length <= longest ? clean : throw Refused.OutOfRange;
    }

    // Besides control characters: those that only turn, join or break the text around them.
    private static bool IsVisible(Rune letter) =>
        Rune.GetUnicodeCategory(letter)
            is not (
                UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator
            );
}
