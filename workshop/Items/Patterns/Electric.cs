/*
 * Colours single points for the two patterns with lit parts, which Paint hands out as delegates.
 * Both reduce the point to whole cell numbers and feed these to Rnd, so that all points of a cell
 * agree on its colour and state. They then blend by the distance to a line or an edge and end in
 * Coat.
 */
namespace Korvanth.Workshop.Items;

/// <summary>Patterns that glow.</summary>
public sealed partial class Pattern
{
    private Vector4 Circuit(float x, float y, float t)
    {
        const float k = 6f;
        int band = (int)MathF.Floor(y / 1.25f);
        float u = x * 1.3f + band * 3.7f;
        int i = (int)MathF.Floor(u);
        // a and b are the line's offsets, in rows, at the two ends of the cell. The next cell's a
        // is this cell's b, so lines meet there. f holds still except for a short ramp in the
        // middle.
        float a = MathF.Floor(Rnd(i, band, 2) * 3),
            b = MathF.Floor(Rnd(i + 1, band, 2) * 3),
            f = Math.Clamp((u - i - .5f) * 4.5f + .5f, 0, 1);
        float w = (y - band * 1.25f) * k + Maths.Lerp(a, b, f);
        int row = (int)MathF.Floor(w);
        float d = MathF.Abs(w - row - .5f);
        bool on = Rnd(row, band * 7 + (int)MathF.Floor(u * .5f), 6) > .38f;
        var p = Tone(0) * (.92f + .12f * Rnd((int)MathF.Floor(u), band, 8));
        float line = on ? 1 - Step(.14f, d, .07f) : 0;
        // round pads at the ends of the lines
        float px = (Fraction(u * .5f) - .5f) / .5f * k * .77f;
        // Both parts of the distance are in rows, which keeps the pad round; the .77 in px undoes
        // the 1.3 in u.
        float pad = MathF.Sqrt(px * px + Square(w - row - .5f));
        var hot = Pick(Rnd(row, band, 7), 1);
        if (Rnd(row, band * 3 + (int)MathF.Floor(u * .5f), 9) > .5f)
            line = MathF.Max(line, 1 - Step(.34f, pad, .06f));
        p = Vector3.Lerp(p, hot, line);
        return Coat(p, line > .5f ? -1 : .1f); // below 0: it glows
    }

    private Vector4 Hex(float x, float y, float t)
    {
        const float k = 2.7f;
        float u = x * k,
            v = y * k / .866f;
        // the distance to the nearest centre of a hexagon
        Vector2 a = new(u - MathF.Round(u), (v / 2 - MathF.Round(v / 2)) * 2 * .866f),
            b = new(u - MathF.Floor(u) - .5f, (v / 2 - MathF.Floor(v / 2) - .5f) * 2 * .866f);
        bool first = a.LengthSquared() < b.LengthSquared();
        var d = Vector2.Abs(first ? a : b);
        // Two staggered grids hold the centres. One gets even numbers and the other odd ones, so
        // no two hexagons share a cell: u 1.2 and v .3 give 2, 0.
        int i = first ? (int)MathF.Round(u) * 2 : (int)MathF.Floor(u) * 2 + 1,
            j = first ? (int)MathF.Round(v / 2) * 2 : (int)MathF.Floor(v / 2) * 2 + 1;
        // e falls from .5 at the centre to 0 at the edge. n changes slowly from cell to cell, so
        // lit cells form groups.
        float e = .5f - MathF.Max(d.X, d.X * .5f + d.Y * .866f),
            n = Fbm(i * .13f, j * .16f, 2, 3) + (Rnd(i, j, 4) - .5f) * .25f;
        bool lit = n > .60f;
        var p = lit ? Pick(Rnd(i, j, 7), 2) : Tone(0) * (.85f + .35f * Rnd(i, j, 5));
        return Coat(Vector3.Lerp(Tone(1), p, Step(.055f, e, .025f)), lit ? -.6f : .5f);
    }
}
