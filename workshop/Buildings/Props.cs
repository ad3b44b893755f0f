/*
 * Builds a crate, a barrel and a hanging line of pennants into the caller's Solid. Crate and
 * Barrel stand on the local origin, so the caller places them, while Line takes its two end points
 * directly. Each Push is matched by a Pop, and Crate clears the texture shift it sets.
 */
namespace Korvanth.Workshop.Buildings;

/// <summary>Builds small things that stand or hang in a level.</summary>
public static class Props
{
    public static void Crate(Solid s, float size, string hex, string frame, float h = 0)
    {
        if (h == 0)
            h = size;
        s.Paint(Mat.Wood, hex);
        s.UvShift = new(size * 1.7f, h);
        s.Box(0, h / 2, 0, size - .07f, h - .07f, size - .07f);
        s.UvShift = default;
        s.Paint(Mat.Wood, frame);
        float e = size / 2 - .04f,
            b = .085f;
        for (int i = 0; i < 4; i++)
        {
            // The same i picks a corner for the post and, through the turn below, a side for the
            // rails and brace.
            float x = i % 2 == 0 ? e : -e,
                z = i / 2 == 0 ? e : -e;
            s.Box(x, h / 2, z, b, h, b, .014f);
            s.Push(Place.At(0, 0, 0, i * 90));
            foreach (float y in new[] { b / 2, h - b / 2 })
                s.Box(0, y, -e, size - b * 2, b, b * .86f, .012f);
            // The brace spans the opening inside the frame. For a crate of size 1 and height 1
            // that is .83 each way, so l is about 1.17 and the angle 45 degrees. Place.At takes
            // degrees, hence the division.
            float l = MathF.Sqrt((size - b * 2) * (size - b * 2) + (h - b * 2) * (h - b * 2));
            s.Push(Place.At(0, h / 2, -e + .012f, 0, 0, MathF.Atan2(h - b * 2, size - b * 2) / Maths.DegToRad));
            s.Box(0, 0, 0, l - .05f, b * .95f, .05f, .01f);
            s.Pop();
            s.Pop();
        }
    }

    public static void Barrel(Solid s, string hex, string band)
    {
        s.Paint(Mat.Metal, hex, .22f);
        const float r = .29f,
            h = .88f;
        s.Lathe(
            18,
            true,
            new(r - .015f, 0),
            new(r, .02f),
            new(r, .27f),
            new(r + .014f, .285f),
            new(r + .014f, .30f),
            new(r, .315f),
            new(r, .56f),
            new(r + .014f, .575f),
            new(r + .014f, .59f),
            new(r, .605f),
            new(r, h - .02f),
            new(r - .01f, h),
            new(r - .03f, h),
            new(r - .03f, h - .025f)
        );
        s.Paint(Mat.Metal, band, .2f);
        // The band lies .003 outside the barrel wall, because two surfaces at the same radius
        // would flicker.
        s.Lathe(18, false, new(r + .003f, .36f), new(r + .003f, .51f));
        s.Paint(Mat.Plain, "#3A3F45", .5f);
        s.Push(Place.At(.14f, h - .02f, .08f));
        s.Lathe(8, true, new(.035f, 0), new(.035f, .02f));
        s.Pop();
    }

    /// <summary>A sagging line between two points with pennants or lamps.</summary>
    public static void Line(Solid s, Vector3 a, Vector3 b, float sag, string[]? flags, int seed = 0)
    {
        int n = 24;
        var p = new Vector3[n + 1];
        for (int i = 0; i <= n; i++)
        {
            float t = i / (float)n;
            // 4t(1 - t) is 0 at both ends and 1 in the middle, so sag is the full drop there; at a
            // quarter of the way it is .75 of it.
            p[i] = Vector3.Lerp(a, b, t) - Vector3.UnitY * sag * 4 * t * (1 - t);
        }
        s.Paint(Mat.Plain, "#2B2A2C");
        s.Tube(p, _ => new(.012f), 4, false);
        if (flags == null)
            return;
        var along = (b - a).Unit();
        // The ends must not lie one above the other: the cross product would be zero and give no
        // side.
        var side = Vector3.Cross(along, Vector3.UnitY).Unit();
        // The two end points stay free, which leaves 23 pennants. flags needs at least one colour,
        // since the remainder by zero throws.
        for (int i = 1; i < n; i++)
        {
            s.Paint(Mat.Cloth, flags[i % flags.Length]);
            var q = p[i];
            float w = .17f;
            var tip = q - Vector3.UnitY * .40f + side * (Noise.Rnd(i, seed) - .5f) * .22f + along * (Noise.Rnd(i, seed, 4) - .5f) * .1f;
            var nn = (side + Vector3.UnitY * .3f).Unit();
            s.Facet(side, [q - along * w, q + along * w, tip], [nn, nn, nn]);
            s.Flip3();
        }
    }
}
