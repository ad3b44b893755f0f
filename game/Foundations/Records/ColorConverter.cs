namespace Korvanth.Vashmere.Common;

/// <summary>A colour in the CIE XYZ colour space. White has a <see cref="Y"/> of 100.</summary>
public sealed class Xyz
{
    public float X { get; set; }
    public float Y { get; set; }
    public float Z { get; set; }
}

/// <summary>A colour in the CIE L*a*b* colour space: lightness, green to red, blue to yellow.</summary>
public sealed class Lab
{
    public float L { get; set; }
    public float A { get; set; }
    public float B { get; set; }
}

/// <summary>Converts screen colours to colour spaces in which distance matches the difference that people see. Alpha is ignored.</summary>
public static class ColorConverter
{
    public const float Epsilon = 0.008856f;
    public const float Kappa = 903.3f;

    private static readonly PerApp<Xyz> _whiteReference = new(() =>
        new()
        {
            X = 95.047f,
            Y = 100,
            Z = 108.883f,
        }
    );

    /// <summary>The white point: daylight.</summary>
    public static Xyz WhiteReference => _whiteReference.Value;

    public static Lab RgbToLab(Color rgb) => XyzToLab(RgbToXyz(rgb));

    public static Xyz RgbToXyz(Color rgb)
    {
        var (r, g, b) = (PivotRgb(rgb.R), PivotRgb(rgb.G), PivotRgb(rgb.B));
        return new()
        {
            X = 0.4124f * r + 0.3576f * g + 0.1805f * b,
            Y = 0.2126f * r + 0.7152f * g + 0.0722f * b,
            Z = 0.0193f * r + 0.1192f * g + 0.9505f * b,
        };
    }

    public static Lab XyzToLab(Xyz xyz)
    {
        var x = PivotXyz(xyz.X / WhiteReference.X);
        var y = PivotXyz(xyz.Y / WhiteReference.Y);
        var z = PivotXyz(xyz.Z / WhiteReference.Z);
        return new()
        {
            L = Math.Max(0, 116 * y - 16),
            A = 500 * (x - y),
            B = 200 * (y - z),
        };
    }

    public static float PivotRgb(float n) => (n > 0.04045f ? MathF.Pow((n + 0.055f) / 1.055f, 2.4f) : n / 12.92f) * 100;

    public static float PivotXyz(float n) => n > Epsilon ? CubicRoot(n) : (Kappa * n + 16) / 116;

    public static float CubicRoot(float n) => MathF.Pow(n, 1 / 3f);
}

/// <summary>Measures how different two colours look. Below 2, people cannot tell them apart.</summary>
public static class ColorComparer
{
    public static float Compare(Color colorA, Color colorB)
    {
        var (a, b) = (ColorConverter.RgbToLab(colorA), ColorConverter.RgbToLab(colorB));
        return MathF.Sqrt(Distance(a.L, b.L) + Distance(a.A, b.A) + Distance(a.B, b.B));
    }

    public static float Distance(float a, float b) => (a - b) * (a - b);
}
