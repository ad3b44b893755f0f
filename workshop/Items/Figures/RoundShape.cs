/*
 * Describes a circle, ellipse or round-cornered box in two ways: as a signed distance for painting
 * and as a polygon for outlines. FigureShape folds and scales a point before Measure sees it, so
 * everything here is in the coordinates of the stored piece. Both ways share one sine and cosine
 * and must turn in opposite directions, the point back and the polygon forward.
 */
namespace Korvanth.Workshop.Items.Figures;

internal enum Roundness
{
    Circle,
    Egg,

    /// <summary>A rectangle with round corners.</summary>
    Box,
}

/// <summary>An ellipse, a circle or a rectangle with round corners.</summary>
/// <param name="half">Half the width and half the height.</param>
/// <param name="corner">The radius of a rectangle's corners.</param>
/// <param name="turn">The rotation in degrees.</param>
internal sealed class RoundShape(Roundness kind, Vector2 middle, Vector2 half, float corner = 0, float turn = 0) : FigureShape
{
    private readonly float _sin = MathF.Sin(turn * Maths.DegToRad);
    private readonly float _cos = MathF.Cos(turn * Maths.DegToRad);

    protected override (Vector2 Low, Vector2 High) Bounds
    {
        get
        {
            // A turned shape gets a square that holds it at any angle, since no corner is farther
            // away than the longer half times the root of 2, about 1.414.
            var reach = turn == 0 ? half : new Vector2(MathF.Max(half.X, half.Y) * 1.42f);
            return (middle - reach, middle + reach);
        }
    }

    protected override float Measure(Vector2 p)
    {
        p -= middle;
        if (_sin != 0)
            p = new(p.X * _cos + p.Y * _sin, p.Y * _cos - p.X * _sin);
        switch (kind)
        {
            case Roundness.Circle:
                return p.Length() - half.X;
            case Roundness.Egg:
                // An estimate that is exact on the edge and along the axes: with half = (10, 5),
                // the point (20, 0) gives 2 * 1 / 0.2 = 10. The middle is handled apart, as it
                // would divide 0 by 0.
                var q = p / half;
                var length = q.Length();
                return length < 1e-4f ? -MathF.Min(half.X, half.Y) : length * (length - 1) / (q / half).Length();
            default:
                // With half = (10, 5) and corner 2, the point (13, 0) gives beyond = (5, -3) and a
                // distance of 5 + 0 - 2 = 3. Inside, only the larger negative part counts.
                var beyond = Vector2.Abs(p) - half + new Vector2(corner);
                return Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0) - corner;
        }
    }

    protected override IEnumerable<Vector2[]> Lines
    {
        get
        {
            var isBox = kind == Roundness.Box;
            var line = new Vector2[isBox ? 16 : 30];
            // The minimum keeps the four points at a sharp corner from falling together.
            var radius = MathF.Max(corner, 0.01f);
            for (int i = 0; i < line.Length; i++)
            {
                // The half step keeps the points off the axes, so both signs are nonzero and each
                // corner of a box gets four of its 16 points.
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / line.Length);
                var p = isBox
                    ? new Vector2(MathF.Sign(cos) * (half.X - radius) + cos * radius, MathF.Sign(sin) * (half.Y - radius) + sin * radius)
                    : new Vector2(cos, sin) * half;
                line[i] = middle + new Vector2(p.X * _cos - p.Y * _sin, p.X * _sin + p.Y * _cos);
            }
            return [line];
        }
    }
}
