/*
 * Holds a colour as four floats and converts it to and from text. Parse picks a format by the
 * first character and the length: names go to Named, which also asks the Palette, while
 * hexadecimal digits and plain numbers are read in place. Text that fits no format ends in a
 * FormatException. ToString writes eight hexadecimal digits, which Parse can read again.
 */
using System.Globalization;

namespace Korvanth.Engine;

/// <summary>Red, green, blue and alpha in sRGB, from 0 to 1. Glowing colours are above 1.</summary>
public readonly record struct Color(
    [property: Field] float R,
    [property: Field] float G,
    [property: Field] float B,
    [property: Field] float A = 1
)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// Mixes the sRGB values directly, without a detour through linear space. Alpha is mixed too.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>The colour in linear space, for rendering.</summary>
    public Vector3 Linear => new(MathF.Pow(R, 2.2f), MathF.Pow(G, 2.2f), MathF.Pow(B, 2.2f));

    /// <summary>
    /// Reads "#RRGGBB", "#RRGGBBAA", the same with one digit for each component, three or four numbers, or a name of the game's <see
    /// cref="Palette"/> with an optional alpha.
    /// </summary>
    public static Color Parse(string text)
    {
        // Names must come first, because they can contain a space before the alpha, as in "White
        // 0.5".
        if (text.Length > 0 && char.IsLetter(text[0]))
            return Named(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), text);
        // Doubles each digit, so "#f80" becomes "#ff8800" and goes on as the long form.
        if (text.StartsWith('#') && text.Length is 4 or 5)
            text = "#" + string.Concat(text.Skip(1).Select(digit => new string(digit, 2)));
        if (text.StartsWith('#') && text.Length is 7 or 9 && uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, null, out var bits))
        {
            // Without alpha, the digits move up by one byte and an opaque alpha fills the gap:
            // FF8800 becomes FF8800FF.
            if (text.Length == 7)
                bits = bits << 8 | 255;
            return new((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
        }
        // Numbers are not clamped, so this format can express glowing colours above 1.
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length is 3 or 4 && parts.All(p => float.TryParse(p, CultureInfo.InvariantCulture, out _)))
        {
            var n = Array.ConvertAll(parts, p => float.Parse(p, CultureInfo.InvariantCulture));
            return new(n[0], n[1], n[2], n.Length == 4 ? n[3] : 1);
        }
        throw new FormatException($"\"{text}\" is no colour; expected #RRGGBB, #RRGGBBAA or numbers");
    }

    private static Color Named(string[] parts, string text)
    {
        // The three fixed names win over equal names in the palette. Upper and lower case matter
        // for them.
        Color? found = parts[0] switch
        {
            nameof(White) => White,
            nameof(Black) => Black,
            nameof(Clear) => Clear,
            var name => Palette.Find(name),
        };
        if (found is { } color && parts.Length == 1)
            return color;
        if (found is { } faded && parts.Length == 2 && float.TryParse(parts[1], CultureInfo.InvariantCulture, out var alpha))
            return faded.WithAlpha(alpha);
        throw new FormatException($"\"{text}\" is no colour; expected #RRGGBB, numbers, or a name of {Palette.Path} with an alpha");
    }

    /// <summary>
    /// Values are clamped to 0 to 1 and rounded to 255 steps, so a glowing 1.5 is written as FF.
    /// </summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}");

    private static int Byte(float v) => (int)MathF.Round(Math.Clamp(v, 0, 1) * 255);
}
