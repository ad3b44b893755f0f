/*
 * Builds plants around the local origin from tubes, lathed shapes, balls and single leaf
 * triangles. Bush is the shared part: Pot and FruitTree call it for their leaves, as do the flower
 * boxes of windows, while Palm shapes its own fronds. Variation comes from Noise.Rnd with the seed
 * and a running index, so a plant changes if the index or the extra numbers in these calls change.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>Builds trees, bushes and flowers.</summary>
public static class Plants
{
    public static void Pot(Solid s, float r, string hex, int leaves, string leaf, int seed, float size = .6f, string? flower = null)
    {
        s.Paint(Mat.Plain, hex, .06f);
        // The profile is a list of radius and height, both scaled by r. It climbs the outside,
        // crosses the rim and ends inside at 1.4 r, just below the soil at 1.42 r. The soil's
        // radius of .86 r reaches the inner wall there, so no gap shows.
        s.Lathe(
            14,
            false,
            new(r * .62f, 0),
            new(r * .95f, r * 1.15f),
            new(r * .9f, r * 1.32f),
            new(r * 1.06f, r * 1.34f),
            new(r * 1.06f, r * 1.55f),
            new(r * .88f, r * 1.55f),
            new(r * .85f, r * 1.4f)
        );
        s.Paint(Mat.Plain, "#4A3524");
        s.Push(Place.At(0, r * 1.42f, 0));
        s.Lathe(14, true, new(r * .86f, 0), new(.001f, .01f));
        s.Pop();
        Bush(s, new(0, r * 1.5f + size * .42f, 0), new(size * .62f, size * .62f, size * .62f), leaves, leaf, seed, flower: flower);
    }

    public static void Palm(Solid s, float h, int seed)
    {
        s.Paint(Mat.Plain, "#9A7B58");
        var path = new Vector3[14];
        for (int i = 0; i < path.Length; i++)
        {
            float t = i / 13f;
            // The trunk leans: at the top it is about .53 off in x and .35 in z, so the fronds
            // start from the last point and not from the axis.
            path[i] = new(MathF.Sin(t * 1.3f) * .55f, t * h, t * t * .35f);
        }
        s.Tube(path, i => new Vector2(float.Lerp(.21f, .12f, i / 13f) * (i % 2 == 0 ? 1.08f : .94f)), 9);
        var top = path[^1];
        for (int f = 0; f < 17; f++)
        {
            // 2.39996 radians is the golden angle, about 137.5 degrees, which spreads the fronds
            // without lining them up. A frond that droops more also starts with less lift.
            float a = f * 2.39996f,
                droop = .25f + .95f * Noise.Rnd(f, seed),
                len = 2.1f + .7f * Noise.Rnd(f, seed, 2),
                lift = 1.15f - droop * .9f;
            var dir = new Vector3(MathF.Cos(a), 0, MathF.Sin(a));
            var side = Vector3.Cross(Vector3.UnitY, dir);
            Vector3 prev = top,
                pn = Vector3.UnitY;
            const int N = 9;
            for (int i = 1; i <= N; i++)
            {
                float t = i / (float)N;
                // The height is a parabola over t. With a droop of .25 the tip ends about .2 len
                // above the trunk's top; with 1.2 it hangs almost a full len below.
                var p =
                    top
                    + dir * (len * t * (1 - .18f * t * droop))
                    + Vector3.UnitY * (len * (lift * t - (lift * .55f + droop * .85f) * t * t));
                var tan = (p - prev).Unit();
                var up = Vector3.Cross(tan, side).Unit();
                if (up.Y < 0)
                    up = -up;
                // The frond is widest, about .39, a little over a third of the way out, and tapers
                // to about .04 at the tip.
                float w = .36f * MathF.Sin(MathF.PI * MathF.Pow(t * .94f + .05f, .75f)) + .03f;
                foreach (float e in new[] { 1f, -1f })
                {
                    s.Paint(Mat.Leaf, i % 2 == 0 ? "#5C8A45" : "#6E9B4C", .10f);
                    s.Tint *= .8f + .35f * Noise.Rnd(f, i, seed);
                    var o = side * e * w - up * w * .42f + tan * .16f;
                    var nn = (up + side * e * .45f).Unit();
                    s.Facet(nn, [prev, p, Vector3.Lerp(prev, p, .5f) + o], [nn, nn, nn]);
                    s.Flip3();
                }
                prev = p;
                pn = up;
            }
        }
        s.Paint(Mat.Plain, "#7C5E3C");
        s.Ball(top - new Vector3(0, .08f, 0), new(.2f, .24f, .2f), 9, 5);
        for (int i = 0; i < 6; i++)
        {
            s.Paint(Mat.Plain, "#B9722E");
            s.Ball(top + new Vector3(MathF.Cos(i * 1.05f) * .17f, -.22f, MathF.Sin(i * 1.05f) * .17f), new(.07f), 7, 5);
        }
    }

    /// <summary>A thin trunk that forks, and a round crown with fruit. The crown begins above the heads of players.</summary>
    public static void FruitTree(Solid s, float crown, string leaf, string fruit, int seed)
    {
        const int forks = 4;
        var fork = new Vector3(.05f, crown * .62f, -.03f);
        // The crown reaches .68 down from its middle, so its lower edge lies about .06 below the
        // height given as crown.
        var middle = new Vector3(0, crown + .62f, 0);
        var radius = new Vector3(.95f, .68f, .95f);
        s.Paint(Mat.Plain, "#8A6B4C");
        s.Tube([new(0, .3f, 0), new(-.03f, crown * .35f, .02f), fork], i => new Vector2(.085f - .012f * i), 8);
        for (int i = 0; i < forks; i++)
        {
            // The random part is at most .6 of a step, so each branch keeps to its own quarter of
            // the circle.
            float a = (i + .6f * Noise.Rnd(i, seed)) * MathF.Tau / forks;
            var outward = new Vector3(MathF.Cos(a), 0, MathF.Sin(a));
            var end = middle + outward * .5f - new Vector3(0, .1f * i, 0);
            s.Tube([fork, Vector3.Lerp(fork, end, .5f) + outward * .09f, end], k => new Vector2(.052f - .016f * k), 6);
        }
        Bush(s, middle, radius, 620, leaf, seed, .2f, "#FBF3DC", .05f);
        for (int i = 0; i < 16; i++)
        {
            // y stays between -.75 and .35, which hangs the fruit mostly on the lower half. The
            // factor 1.02 sets it just outside the surface, where leaves hide it less.
            float a = i * 2.39996f,
                y = -.75f + 1.1f * Noise.Rnd(i, seed, 3),
                r = MathF.Sqrt(1 - y * y) * 1.02f;
            s.Paint(Mat.Plain, fruit, .25f);
            s.Ball(middle + new Vector3(MathF.Cos(a) * r, y, MathF.Sin(a) * r) * radius, new(.055f, .07f, .055f), 7, 4);
        }
    }

    /// <summary>Leaves scattered over an egg shape and lit like its surface. This looks dense and soft with few triangles.</summary>
    public static void Bush(
        Solid s,
        Vector3 c,
        Vector3 r,
        int count,
        string hex,
        int seed,
        float leaf = .15f,
        string? flower = null,
        float share = .3f
    )
    {
        for (int i = 0; i < count; i++)
        {
            // An even u in -1 to 1 with an even angle spreads points evenly over a ball, without
            // crowding at the poles. k then sets the depth, from .62 to 1.04 of the radius, so
            // that the crown has leaves inside too.
            float u = Noise.Rnd(i, 1, seed) * 2 - 1,
                a = Noise.Rnd(i, 2, seed) * MathF.Tau,
                q = MathF.Sqrt(1 - u * u),
                k = .62f + .42f * Noise.Rnd(i, 3, seed);
            var n = new Vector3(q * MathF.Cos(a), u, q * MathF.Sin(a));
            bool f = flower != null && Noise.Rnd(i, 9, seed) < share;
            s.Paint(Mat.Leaf, f ? flower! : hex, .05f);
            s.Tint *= .72f + .5f * Noise.Rnd(i, 4, seed) * k;
            var p = c + n * r * k;
            var d = (n + new Vector3(Noise.Rnd(i, 5, seed) - .5f, Noise.Rnd(i, 6, seed) - .3f, Noise.Rnd(i, 7, seed) - .5f) * 1.3f).Unit();
            // d can lie close to n, and the cross product of parallel vectors is zero. The small
            // offset turns the second vector away.
            var side = Vector3.Cross(d, n + new Vector3(.1f, .2f, .3f)).Unit();
            var up = Vector3.Cross(side, d);
            float l = leaf * (.7f + .6f * Noise.Rnd(i, 8, seed)) * (f ? .8f : 1),
                w = l * (f ? .42f : .30f);
            var nn = (n + Vector3.UnitY * .35f).Unit();
            var tip = p + d * l;
            // The edges lie a tenth of the length above the line from p to tip, so the two
            // triangles fold into a shallow V.
            var m = p + d * l * .45f + up * l * .10f;
            Span<Vector3> no = [nn, nn, nn];
            foreach (float e in new[] { 1f, -1f })
            {
                s.Facet(nn, [p, m + side * w * e, tip], no);
                s.Flip3();
            }
        }
    }
}
