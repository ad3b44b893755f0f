using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>
/// The paint of a weapon: a pattern, with figures and wear on top of it. Positions are in units of about a hand's width, x from the butt to
/// the muzzle, y down from the upper edge.
/// </summary>
public sealed class Skin
{
    private static readonly Vector4 _bareMetal = new(0.47f, 0.49f, 0.51f, 0.5f);

    private readonly Pattern _pattern;
    private readonly Func<float, float, float, Vector4> _paint;
    private readonly float _scale;
    private readonly float _sin;
    private readonly float _cos;
    private readonly float _wear;
    private readonly List<SkinFigure> _figures = [];
    private readonly StrewnFigures? _strewn;

    /// <param name="spots">The places for figures on this weapon, the largest first.</param>
    public Skin(Art art, IReadOnlyList<(Vector2 At, float Radius)> spots)
    {
        var colors = art.Colors.Length > 0 ? art.Colors : [new(0.5f)];
        _pattern = new(art, colors, (int)art.Number("seed", 1));
        _paint = _pattern.Paint;
        _scale = art.Number("scale", 1);
        (_sin, _cos) = MathF.SinCos(art.Number("turn", 0) * Maths.DegToRad);
        _wear = art.Number("wear", 0);
        Metal = art.Number("metal", 0);
        Gloss = art.Number("gloss", 0.45f);
        Accent = AccentOf(art);
        foreach (var text in art.All("fig"))
        {
            var order = FigureOrder.Read(text, 1, colors);
            if (order.Spot <= spots.Count)
                _figures.Add(new(order, art, spots[order.Spot - 1]));
        }
        if (art.Text("many") is { Length: > 0 } many)
            _strewn = new(FigureOrder.Read(many, 0.6f, colors), art, _pattern);
    }

    public float Metal { get; }
    public float Gloss { get; }

    /// <summary>The colour of the weapon's small parts.</summary>
    public Vector3 Accent { get; }

    /// <summary>The colour for small parts: the one in the item's text, or its most saturated colour.</summary>
    public static Vector3 AccentOf(Art art)
    {
        if (art.Text("accent") is { Length: > 0 } given)
            return Inks.Rgb(given);
        return art.Colors.Length > 0 ? art.Colors.MaxBy(Vivid) : new(0.5f);

        static float Vivid(Vector3 v) => MathF.Max(v.X, MathF.Max(v.Y, v.Z)) - MathF.Min(v.X, MathF.Min(v.Y, v.Z)) + v.Y * 0.2f;
    }

    /// <param name="length">The length of the whole painted part.</param>
    /// <returns>The colour in sRGB, and how shiny it is. Below 0 it glows.</returns>
    public Vector4 At(float x, float y, float length)
    {
        var paint = _paint((x * _cos + y * _sin) / _scale, (y * _cos - x * _sin) / _scale, Math.Clamp(x / length, 0, 1));
        if (_strewn != null)
            paint = _strewn.Over(paint, new(x, y));
        foreach (var figure in _figures)
            paint = figure.Over(paint, new(x, y));
        return _wear > 0 ? Vector4.Lerp(paint, _bareMetal, Worn(x, y) * 0.9f) : paint;
    }

    /// <summary>Scratches run along the weapon.</summary>
    private float Worn(float x, float y)
    {
        var rubbed = _pattern.Fbm(x * 3.2f, y * 5.5f, 3, 77) * 0.62f + _pattern.Fbm(x * 13, y * 17, 2, 78) * 0.38f;
        var edge = 0.745f - _wear * 0.42f;
        return Maths.Smooth(edge, edge + 0.012f, rubbed);
    }

    /// <summary>The texture for one kind of weapon. Alpha is the shine, from 1 down to 0.5. Lower values glow.</summary>
    public byte[] Texture(SkinFrame frame, int width, int height)
    {
        var bytes = new byte[width * height * 4];
        Workers.For(
            0,
            height,
            y =>
            {
                for (int x = 0; x < width; x++)
                {
                    var place = frame.Place(new((x + 0.5f) / width, (y + 0.5f) / height));
                    var paint = At(place.X, place.Y, frame.Length);
                    var pixel = bytes.AsSpan((y * width + x) * 4, 4);
                    for (int i = 0; i < 3; i++)
                        pixel[i] = (byte)(Math.Clamp(paint[i], 0, 1) * 255 + 0.5f);
                    pixel[3] = (byte)Math.Clamp(128 + paint.W * 127, 10, 255);
                }
            }
        );
        return bytes;
    }
}
