/*
 * Converts colours by splitting the hue circle into six sectors of 60 degrees. Hue is in degrees,
 * and the other parts run from 0 to 1. The extension methods only forward to the conversions.
 */
using System.Globalization;

namespace Quillon.Utils;

/// <summary>Converts colours between RGB, HSV and hexadecimal text.</summary>
public static class Colorist
{
    public static Color HSVtoRGB(HSVColor color) => HSVtoRGB(color.H, color.S, color.V, color.A);

    public static Color HSVtoRGB(float h, float s, float v, float a)
    {
        // A hue of 90 gives sector 1 and a rest of 0.5; with full saturation and value, that is
        // (0.5, 1, 0). A hue of 360 gives sector 6, which wraps to 0, red.
        var sector = (int)(h / 60);
        float rest = h / 60 - sector,
            p = v * (1 - s),
            q = v * (1 - rest * s),
            t = v * (1 - (1 - rest) * s);
        return (sector % 6) switch
        {
            0 => new(v, t, p, a),
            1 => new(q, v, p, a),
            2 => new(p, v, t, a),
            3 => new(p, q, v, a),
            4 => new(t, p, v, a),
            _ => new(v, p, q, a),
        };
    }

    public static HSVColor RGBtoHSV(Color color) => RGBtoHSV(color.R, color.G, color.B, color.A);

    public static HSVColor RGBtoHSV(float r, float g, float b, float a)
    {
        float max = MathF.Max(r, MathF.Max(g, b)),
            delta = max - MathF.Min(r, MathF.Min(g, b));
        // Black and greys have no hue, and returning here avoids a division by zero below.
        if (max == 0 || delta == 0)
            return new(0, 0, max, a);
        // The largest part picks the third of the circle. Red with more blue than green comes out
        // negative: (1, 0, 0.5) gives -30, which becomes 330.
        var hue =
            60
            * (
                r == max ? (g - b) / delta
                : g == max ? (b - r) / delta + 2
                : (r - g) / delta + 4
            );
        return new(hue < 0 ? hue + 360 : hue, delta / max, max, a);
    }

    /// <summary>Returns the colour as "RRGGBBAA".</summary>
    public static string ColorToHex(Color color) => $"{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}{Byte(color.A):X2}";

    /// <param name="hex">"RRGGBB" or "RRGGBBAA".</param>
    public static Color HexToColor(string hex)
    {
        return new(Part(0), Part(1), Part(2), hex.Length == 8 ? Part(3) : 1);

        // Reads two digits from position i * 2. Text that is too short and digits that are not
        // hexadecimal both end in a FormatException.
        float Part(int i) =>
            hex.Length >= i * 2 + 2
                ? byte.Parse(hex.AsSpan(i * 2, 2), NumberStyles.AllowHexSpecifier) / 255f
                : throw new FormatException($"\"{hex}\" is no colour; expected RRGGBB or RRGGBBAA.");
    }

    /// <summary>
    /// Clamped first, so that 1.2 becomes 255 and does not overflow the byte.
    /// </summary>
    private static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}

public static class Extensions
{
    public static HSVColor ToHsv(this Color color) => Colorist.RGBtoHSV(color);

    public static Color ToRGB(this HSVColor color) => Colorist.HSVtoRGB(color);
}
