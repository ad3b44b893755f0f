/*
 * Builds a hull along z by joining cross-sections, then adds rims, end posts, benches and
 * trestles. Draw asks Ring for two neighbouring sections at a time and fills the strips between
 * them twice, once facing out and once facing in. For collision the whole boat is one box.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A fishing boat on trestles.</summary>
public sealed class Boat : Piece
{
    public TownPaint Paint = TownPaint.Blue;

    public override void Draw(Solid s, Level level)
    {
        const int N = 10;
        // Returns seven points from one rim under the keel to the other rim. Here t runs from -1
        // to 1 along the boat. The larger exponent keeps the end at negative z broad: half the
        // width is 0.78 at t = -0.8, but 0.57 at 0.8. The other end also rises higher.
        Vector3[] Ring(int i)
        {
            float t = i / (float)N * 2 - 1,
                w = .95f * MathF.Pow(1 - MathF.Pow(MathF.Abs(t), t > 0 ? 2.2f : 5), .6f) + .03f,
                y = .35f + .25f * t * t * (t > 0 ? 1.6f : .5f),
                top = 1.2f + .28f * MathF.Max(0, t) * t + .06f * t * t,
                z = t * 2.9f;
            return
            [
                new(-w, top, z),
                new(-w * .92f, (y + top) / 2, z),
                new(-w * .45f, y + .03f, z),
                new(0, y - .1f, z),
                new(w * .45f, y + .03f, z),
                new(w * .92f, (y + top) / 2, z),
                new(w, top, z),
            ];
        }
        for (int i = 0; i < N; i++)
        {
            var a = Ring(i);
            var b = Ring(i + 1);
            for (int k = 0; k < 6; k++)
            {
                // Turns the normal away from the point (0, 1.1, 0) inside the hull for side 1 and
                // towards it for -1. The sum of three corners is compared with three times that
                // point, hence 3.3.
                void Plank(float side, Vector3 p, Vector3 q, Vector3 r)
                {
                    var n = Vector3.Cross(q - p, r - p);
                    if (Vector3.Dot(n, p + q + r - new Vector3(0, 3.3f, 0)) * side < 0)
                        n = -n;
                    s.Poly(n, p, q, r);
                }
                s.Paint(
                    Mat.Plain,
                    k is 0 or 5 ? Paint
                        : k is 1 or 4 ? "#F1E4CC"
                        : "#B5523A",
                    .35f
                );
                Plank(1, a[k], a[k + 1], b[k + 1]);
                Plank(1, a[k], b[k + 1], b[k]);
                s.Paint(Mat.Wood, "#A9774A");
                // The inner skin is shrunk by 2 % so that it doesn't coincide with the outer one.
                Plank(-1, a[k] * .98f, a[k + 1] * .98f, b[k + 1] * .98f);
                Plank(-1, a[k] * .98f, b[k + 1] * .98f, b[k] * .98f);
            }
            // The rims must stand out from the hull, so a coral boat gets blue ones.
            s.Paint(Mat.Wood, Paint == TownPaint.Coral ? TownPaint.Blue : TownPaint.Coral);
            foreach (int k in new[] { 0, 6 })
                s.Rod(a[k], b[k], .045f, .045f, 6, false);
        }
        s.Paint(Mat.Wood, "#7A5434");
        s.Box(0, 1.14f, 2.93f, .13f, .98f, .12f, .02f);
        s.Box(0, .86f, -2.93f, .13f, .92f, .12f, .02f);
        s.Paint(Mat.Wood, "#A9774A");
        foreach (float z in new[] { -1.3f, 0f, 1.2f })
            s.Box(0, 1.02f, z, 1.7f, .05f, .28f, .01f);
        s.Box(0, .78f, 0, 1.3f, .04f, 4.2f);
        s.Paint(Mat.Wood, "#7A5434");
        foreach (float z in new[] { -1.6f, 1.4f })
        {
            s.Box(0, .3f, z, 1.7f, .14f, .16f, .015f);
            foreach (float x in new[] { -.7f, .7f })
                s.Box(x, .13f, z, .13f, .27f, .34f, .015f, "B");
        }
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(1.9f, 1.25f, 5.5f), Substance.Wood)];
}
