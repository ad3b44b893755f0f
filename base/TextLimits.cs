using System.Globalization;
using System.Text;

namespace Korvanth.Base;

/// <summary>What players may write. Fields of the game stop at these lengths, and servers refuse more.</summary>
public static class TextLimits
{
    public const int ChatLine = 1000;
    public const int ClanName = 30;
    public const int ClanTag = 5;

    /// <summary>The shortest name or tag of a clan.</summary>
    public const int ShortestOfClan = 2;

    /// <summary>
    /// False for control characters, for characters that only affect the text around them, such as line breaks, and for letters without a
    /// shape, because a name of these looks empty.
    /// </summary>
    public static bool IsVisible(Rune letter) =>
        Rune.GetUnicodeCategory(letter)
            is not (
                UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator
            )
        && letter.Value is not (0x115F or 0x1160 or 0x2800 or 0x3164 or 0xFFA0);
}
