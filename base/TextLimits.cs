using System.Globalization;
using System.Text;

namespace Korvanth.Base;

/// <summary>What players may write. Fields of the game stop at these lengths, and servers refuse more.</summary>
public static class TextLimits
{
    public const int ChatLine = 1000;
    public const int PlayerName = 32;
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
        && letter.Value is not (0x034F or 0x115F or 0x1160 or 0x2800 or 0x3164 or 0xFFA0);

    /// <summary>
    /// Whether the game's font has all these letters: Latin, Greek and Cyrillic ones. Others would be boxes, so no player or clan can have them
    /// in its name.
    /// </summary>
    public static bool IsReadable(string name) => name.EnumerateRunes().All(IsReadable);

    /// <inheritdoc cref="IsReadable(string)"/>
    public static bool IsReadable(Rune letter) =>
        IsVisible(letter)
        && letter.Value is (< 0x3E2 or >= 0x3F0) and (< 0x49E or >= 0x4A0) and (< 0x500 or >= 0x1E00) and < 0x2070
        && letter.Value is not (0x149 or 0x1C4 or 0x31F or 0x320);
}
