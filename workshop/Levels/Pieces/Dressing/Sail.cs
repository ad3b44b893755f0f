using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Cloth stretched over a lane, from wall to wall along x: dappled shade below.</summary>
public sealed class Sail : Piece
{
    public Vector2 Size = new(4.5f, 2.4f);
    public string Paint = "Coral";
    public float Sag = .5f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Cloth, TownPaint.Hex(Paint));
        const int N = 8;
        for (int i = 0; i < N; i++)
        {
            Vector3 P(int k, float z) =>
                new(
                    (k / (float)N - .5f) * Size.X,
                    -Sag * 4 * (k / (float)N) * (1 - k / (float)N),
                    z * Size.Y / 2 * (1 - .25f * MathF.Sin(k * MathF.PI / N))
                );
            s.Poly(Vector3.UnitY, P(i, -1), P(i + 1, -1), P(i + 1, 1), P(i, 1));
            s.Push(Place.At(0, -.012f, 0));
            var n = -Vector3.UnitY;
            s.Glow = .14f; // the sun shines through, and colours the lane
            s.Facet(n, [P(i, -1), P(i + 1, -1), P(i + 1, 1), P(i, 1)], [n, n, n, n]);
            s.Glow = 0;
            s.Pop();
        }
    }
}
