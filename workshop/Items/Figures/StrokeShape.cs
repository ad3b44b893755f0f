/*
 * Measures and outlines a set of separate strokes, each a segment widened by half on all sides.
 * For painting, the nearest stroke decides the distance; for outlines, each stroke becomes its own
 * closed polygon, so joined strokes overlap there.
 */
namespace Korvanth.Workshop.Items.Figures;

/// <summary>Straight strokes with round ends.</summary>
/// <param name="ends">Two points for each stroke.</param>
/// <param name="half">Half the width of the strokes.</param>
internal sealed class StrokeShape(Vector2[] ends, float half) : FigureShape
{
    protected override (Vector2 Low, Vector2 High) Bounds => BoundsOf(ends, half);

    protected override float Measure(Vector2 p)
    {
        // Squares are compared, so one root at the end is enough. Without strokes, every point
        // counts as far outside.
        var nearest = 1e9f;
        for (int i = 0; i + 1 < ends.Length; i += 2)
            nearest = MathF.Min(nearest, SquaredToSegment(p, ends[i], ends[i + 1]));
        return MathF.Sqrt(nearest) - half;
    }

    protected override IEnumerable<Vector2[]> Lines
    {
        get
        {
            for (int i = 0; i + 1 < ends.Length; i += 2)
                yield return Around(ends[i], ends[i + 1]);
        }
    }

    private Vector2[] Around(Vector2 a, Vector2 b)
    {
        const int corners = 12;
        var way = b - a;
        // A dot has no direction; any angle will do, and its outline becomes a circle.
        var angle = way.LengthSquared() < 1e-6f ? 0 : MathF.Atan2(way.Y, way.X);
        var line = new Vector2[corners];
        for (int i = 0; i < corners; i++)
        {
            var isFirst = i < corners / 2;
            // Six points go half round a in steps of 36 degrees, from 90 to 270 relative to the
            // stroke. Using i - 1 repeats 270 at b, which makes the long side straight, and the
            // rest end at 450.
            var (sin, cos) = MathF.SinCos(angle + MathF.PI / 2 + (isFirst ? i : i - 1) * MathF.PI / 5);
            line[i] = (isFirst ? a : b) + new Vector2(cos, sin) * half;
        }
        return line;
    }
}
