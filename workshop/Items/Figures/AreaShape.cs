/*
 * Measures how far a point lies from a closed polygon, with a negative result inside.
 */
namespace Korvanth.Workshop.Items.Figures;

/// <summary>The area inside of a closed line.</summary>
internal sealed class AreaShape(Vector2[] corners) : FigureShape
{
    protected override (Vector2 Low, Vector2 High) Bounds => BoundsOf(corners, 0);

    protected override IEnumerable<Vector2[]> Lines => [corners];

    protected override float Measure(Vector2 p)
    {
        var nearest = 1e9f;
        var isInside = false;
        for (int i = 0, j = corners.Length - 1; i < corners.Length; j = i++)
        {
            var (a, b) = (corners[i], corners[j]);
            nearest = MathF.Min(nearest, SquaredToSegment(p, b, a));
            // An odd number of edges crossed towards +x means inside. Level edges fail the first
            // test, so the division never meets a zero height.
            if (a.Y > p.Y != b.Y > p.Y && p.X < (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X)
                isInside = !isInside;
        }
        return isInside ? -MathF.Sqrt(nearest) : MathF.Sqrt(nearest);
    }
}
