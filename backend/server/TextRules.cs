using System.Globalization;
using System.Text;

namespace Korvanth.Zenk.Server;

/// <summary>Checks texts of players. Formatting tags are kept, because the client removes them.</summary>
internal static class TextRules
{
    public static string Clean(string text, int longest, int shortest = 1)
    {
        var clean = string.Concat(text.EnumerateRunes().Where(IsVisible)).Trim();
        return clean.Length >= shortest && clean.Length <= longest ? clean : throw Refused.OutOfRange;
    }

    // Excludes control characters and characters that only affect the text around them.
    private static bool IsVisible(Rune letter) =>
        Rune.GetUnicodeCategory(letter)
            is not (
                UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator
            );
}
