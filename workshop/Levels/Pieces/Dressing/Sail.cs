using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A cloth that is stretched over a lane along x, from wall to wall.</summary>
public sealed class Sail : Piece
{
    public Vector2 Size = new(4.5f, 2.4f);
    public TownPaint Paint = TownPaint.Coral;
    public float Sag = .5f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Cloth, Paint);
        const int N = 8;
        for (int i = 0; i < N; i++)
        {
            Vector3 P(int k, float z) =>
                new((k / (float)N - .5f) * Size.X, Height(k / (float)N), z * Size.Y / 2 * (1 - .25f * MathF.Sin(k * MathF.PI / N)));
            s.Poly(Vector3.UnitY, P(i, -1), P(i + 1, -1), P(i + 1, 1), P(i, 1));
            s.Push(Place.At(0, -.012f, 0));
            var n = -Vector3.UnitY;
            s.Glow = .14f; // the sun shines through the cloth
            s.Facet(n, [P(i, -1), P(i + 1, -1), P(i + 1, 1), P(i, 1)], [n, n, n, n]);
            s.Glow = 0;
            s.Pop();
        }
    }

    /// <summary>Four thin boxes below the cloth. They stop players who climb up to it from a pile of crates.</summary>
    public override IEnumerable<Shape> Shapes()
    {
        for (int i = 0; i < 4; i++)
        {
            var low = MathF.Min(Height(i / 4f), Height((i + 1) / 4f));
            var at = Place.At(((i + .5f) / 4 - .5f) * Size.X, low, 0);
            yield return new(at, new(Size.X / 4, .06f, Size.Y), Substance.ThinWood, Stops.People);
        }
    }

    /// <param name="along">From 0 at one wall to 1 at the other.</param>
    private float Height(float along) => -Sag * 4 * along * (1 - along);
}
