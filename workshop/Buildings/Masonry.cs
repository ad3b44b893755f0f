namespace Korvanth.Workshop.Buildings;

/// <summary>Builds walls, roofs and awnings. In the local frame of a wall, x runs along it, y up, and z into it.</summary>
public static class Masonry
{
    /// <summary>How far trims reach past an edge of the wall, in metres. Two surfaces in the same place would flicker.</summary>
    public const float Lap = .004f;

    /// <summary>A wall with holes. The face is divided into columns, so any mix of doors, arches and windows works.</summary>
    public static void Wall(Solid s, float length, float height, float thick, ReadOnlySpan<Hole> holes, bool back = false)
    {
        var cuts = new SortedSet<float> { 0, length };
        foreach (var h in holes)
        {
            int n = h.Arch ? 12 : 1;
            for (int i = 0; i <= n; i++)
                cuts.Add(h.Arch ? h.X + h.W * (.5f - .5f * MathF.Cos(i * MathF.PI / n)) : h.X + h.W * i / n);
        }
        var xs = cuts.Where(x => x >= 0 && x <= length).ToArray();
        var hs = holes.ToArray();
        for (int side = 0; side < (back ? 2 : 1); side++)
        {
            float z = side == 0 ? 0 : thick;
            var n = new Vector3(0, 0, side == 0 ? -1 : 1);
            s.BeginFace(new(0, 0, z), Vector3.UnitX, Vector3.UnitY, n);
            for (int i = 0; i + 1 < xs.Length; i++)
            {
                float a = xs[i],
                    b = xs[i + 1],
                    m = (a + b) / 2;
                if (b - a < 1e-4f)
                    continue;
                float la = 0,
                    lb = 0;
                foreach (var h in hs.Where(h => h.X < m && h.X + h.W > m && (side == 0 || h.Depth == 0)).OrderBy(h => h.Y))
                {
                    if (h.Y > la + 1e-3f || h.Y > lb + 1e-3f)
                        s.Poly(n, new(a, la, z), new(b, lb, z), new(b, h.Y, z), new(a, h.Y, z));
                    la = h.Top(a);
                    lb = h.Top(b);
                }
                s.Poly(n, new(a, la, z), new(b, lb, z), new(b, height, z), new(a, height, z));
            }
            s.EndFace();
        }
        foreach (var h in hs.Where(h => h.Depth >= 0))
        {
            float d = h.Depth == 0 ? thick : h.Depth,
                y1 = h.Arch ? h.Y + h.H - h.W / 2 : h.Y + h.H;
            s.Poly(Vector3.UnitX, new(h.X, h.Y, 0), new(h.X, h.Y, d), new(h.X, y1, d), new(h.X, y1, 0));
            s.Poly(-Vector3.UnitX, new(h.X + h.W, h.Y, 0), new(h.X + h.W, h.Y, d), new(h.X + h.W, y1, d), new(h.X + h.W, y1, 0));
            if (h.Y > .01f)
                s.Poly(Vector3.UnitY, new(h.X, h.Y, 0), new(h.X + h.W, h.Y, 0), new(h.X + h.W, h.Y, d), new(h.X, h.Y, d));
            if (!h.Arch)
            {
                s.Poly(-Vector3.UnitY, new(h.X, y1, 0), new(h.X + h.W, y1, 0), new(h.X + h.W, y1, d), new(h.X, y1, d));
                continue;
            }
            float r = h.W / 2;
            const int N = 12;
            for (int i = 0; i < N; i++)
            {
                Vector3 At(int k, float z)
                {
                    float t = k * MathF.PI / N;
                    return new(h.X + r - MathF.Cos(t) * r, y1 + MathF.Sin(t) * r, z);
                }
                Vector3 In(int k)
                {
                    float t = k * MathF.PI / N;
                    return new(MathF.Cos(t), -MathF.Sin(t), 0);
                }
                s.Facet(In(i) + In(i + 1), [At(i, 0), At(i + 1, 0), At(i + 1, d), At(i, d)], [In(i), In(i + 1), In(i + 1), In(i)]);
            }
        }
    }

    /// <summary>Stones around an arch or a door that stand out from the wall.</summary>
    /// <param name="isSlight">For windows, of which a town has hundreds: leaves out what is not visible from the street.</param>
    public static void Surround(Solid s, Hole h, float wide = .22f, float proud = .05f, bool sill = false, bool isSlight = false)
    {
        float y1 = h.Arch ? h.Y + h.H - h.W / 2 : h.Y + h.H;
        int n = Math.Max(1, (int)MathF.Round((y1 - h.Y) / .42f));
        for (int side = 0; side < 2; side++)
        for (int i = 0; i < n; i++)
        {
            float w = wide + (i % 2 == 0 ? .06f : 0),
                x = side == 0 ? h.X - w / 2 + Lap : h.X + h.W + w / 2 - Lap,
                hh = (y1 - h.Y) / n;
            float y = h.Y + hh * (i + .5f);
            s.Box(x, y, -proud / 2 + .02f, w, hh - .012f, proud + .04f, .015f, isSlight ? "FTB" : Hidden(y));
        }
        if (!h.Arch)
        {
            s.Box(h.X + h.W / 2, y1 + wide / 2 - Lap, -proud / 2 + .02f, h.W + wide * 2 + .12f, wide, proud + .06f, .018f, "F");
        }
        else
        {
            float r = h.W / 2;
            int k = Math.Max(7, (int)(r * 9) | 1);
            for (int i = 0; i < k; i++)
            {
                float a = (i + .04f) * MathF.PI / k,
                    b = (i + .96f) * MathF.PI / k,
                    ro = r + wide + (i == k / 2 ? .09f : 0),
                    q = i == k / 2 ? .03f : 0;
                Vector2 C(float t, float rr) => new(h.X + r - MathF.Cos(t) * rr, y1 + MathF.Sin(t) * rr);
                s.Slab(
                    [C(a, r - Lap), C((a + b) / 2, r - Lap), C(b, r - Lap), C(b, ro), C((a + b) / 2, ro), C(a, ro)],
                    -proud - q,
                    .03f,
                    isSlight ? 0 : .015f
                );
            }
        }
        if (sill)
            s.Box(h.X + h.W / 2, h.Y - .05f + Lap, -.06f, h.W + .36f, .10f, .20f, .02f, "F");
    }

    /// <summary>A roof with four slopes over a rectangle, closed below. The rectangle lies around the origin.</summary>
    public static void HippedRoof(Solid s, float wide, float deep, float from, float rise)
    {
        float x = wide / 2,
            z = deep / 2,
            ridge = MathF.Abs(x - z),
            top = from + rise;
        var (rx, rz) = wide > deep ? (ridge, 0f) : (0f, ridge);
        Vector3 a = new(-x, from, -z),
            b = new(x, from, -z),
            c = new(x, from, z),
            d = new(-x, from, z);
        s.Poly(new(0, x, -rise), a, b, new(rx, top, -rz), new(-rx, top, -rz));
        s.Poly(new(rise, x, 0), b, c, new(rx, top, rz), new(rx, top, -rz));
        s.Poly(new(0, x, rise), c, d, new(-rx, top, rz), new(rx, top, rz));
        s.Poly(new(-rise, x, 0), d, a, new(-rx, top, -rz), new(-rx, top, rz));
        s.Poly(-Vector3.UnitY, a, b, c, d);
    }

    public static void Cornice(Solid s, float x, float w, float y, float deep = .22f)
    {
        var k = (s.Mat, s.Tint);
        s.Paint(Mat.Plain, TownPaint.Trim);
        s.Box(x + w / 2, y + .05f, -deep / 2 + .1f, w + deep, .12f, deep + .2f, .025f);
        s.Box(x + w / 2, y - .07f, -deep / 4 + .1f, w + deep / 2, .12f, deep / 2 + .2f, .02f);
        (s.Mat, s.Tint) = k;
    }

    public static void Quoins(Solid s, float x, float h, int dir)
    {
        s.Paint(Mat.Plain, TownPaint.Trim);
        int n = (int)(h / .42f);
        for (int i = 0; i < n; i++)
        {
            float w = i % 2 == 0 ? .62f : .40f;
            float y = (i + .5f) * h / n;
            s.Box(x + dir * (w / 2 - Lap), y, -.015f, w, h / n - .014f, .09f, .018f, Hidden(y));
        }
    }

    /// <summary>The sides of a stone that nobody can see: the back, and the top above eye level or the bottom below it.</summary>
    private static string Hidden(float height) =>
        height > 2.2f ? "FT"
        : height < 1 ? "FB"
        : "F";

    public static void Bare(Solid s, float x, float y, float w, float h, int k) =>
        Signs.Paint(s, k == 0 ? Signs.Bare1 : Signs.Bare2, x, y, w, h, -.004f - k * .001f);

    public static void Pipe(Solid s, float x, float h, string hex)
    {
        s.Paint(Mat.Plain, hex, .25f);
        s.Rod(new(x, .2f, -.09f), new(x, h, -.09f), .05f, .05f, 8);
        for (float y = .9f; y < h; y += 1.7f)
            s.Box(x, y, -.06f, .15f, .05f, .14f, .01f);
    }

    public static void Lamp(Solid s, float x, float y)
    {
        var k = (s.Mat, s.Tint);
        s.Paint(Mat.Plain, "#2B3A41", .4f);
        s.Box(x, y, -.02f, .10f, .26f, .04f, .012f);
        s.Rod(new(x, y + .08f, -.02f), new(x, y + .16f, -.26f), .014f, .014f, 6);
        s.Push(Place.At(x, y - .10f, -.27f));
        s.Lathe(8, true, new(.03f, .26f), new(.13f, .18f), new(.12f, .165f));
        s.Lathe(8, true, new(.06f, -.03f), new(.075f, -.01f), new(.075f, 0));
        s.Paint(Mat.Plain, "#FFE7B0", .6f);
        s.Lathe(8, false, new(.065f, 0), new(.095f, .165f));
        s.Pop();
        (s.Mat, s.Tint) = k;
    }

    public static void Cooler(Solid s, float x, float y)
    {
        s.Paint(Mat.Metal, "#D9D5C8", .3f);
        s.Box(x, y, -.17f, .82f, .58f, .34f, .03f);
        s.Paint(Mat.Plain, "#2E383D", .2f);
        s.Push(Place.At(x - .12f, y, -.345f, 0, 90));
        s.Lathe(18, true, new(.22f, 0), new(.22f, .012f));
        s.Pop();
        s.Paint(Mat.Plain, "#C9C4B5", .3f);
        for (int i = 0; i < 5; i++)
            s.Box(x - .12f, y - .16f + i * .08f, -.364f, .42f, .014f, .01f);
        s.Box(x, y - .33f, -.16f, .86f, .04f, .30f, .01f);
        s.Paint(Mat.Plain, "#8F8A7C", .2f);
        s.Rod(new(x + .34f, y - .3f, -.05f), new(x + .34f, y - 2.4f, -.05f), .022f, .022f, 6);
    }

    /// <summary>How far the fringe hangs down from an awning, in metres.</summary>
    public const float AwningFringe = .22f;

    /// <summary>Striped cloth over a door, held by struts from the wall, or over a table, held by posts of its own.</summary>
    public static void Awning(Solid s, float w, float d, float drop, string a, string b, bool hasPosts = false)
    {
        int n = (int)(w / .3f);
        for (int i = 0; i < n; i++)
        {
            s.Paint(Mat.Cloth, i % 2 == 0 ? a : b);
            float x0 = i * w / n,
                x1 = (i + 1) * w / n;
            const int K = 4;
            for (int k = 0; k < K; k++)
            {
                Vector3 Q(float x, int j, float o)
                {
                    float t = j / (float)K;
                    return new(x, -drop * t - .10f * MathF.Sin(t * MathF.PI) + o, -d * t);
                }
                var up = new Vector3(0, 1, -drop / d * .9f).Unit();
                s.Poly(up, Q(x0, k, 0), Q(x1, k, 0), Q(x1, k + 1, 0), Q(x0, k + 1, 0));
                s.Poly(-up, Q(x0, k, -.012f), Q(x1, k, -.012f), Q(x1, k + 1, -.012f), Q(x0, k + 1, -.012f));
            }
            float e = i % 2 == 0 ? AwningFringe : .18f;
            var f = new Vector3(0, 0, -1);
            s.Poly(
                f,
                new(x0, -drop, -d),
                new(x1, -drop, -d),
                new(x1, -drop - e * .7f, -d),
                new((x0 + x1) / 2, -drop - e, -d),
                new(x0, -drop - e * .7f, -d)
            );
            s.Poly(
                -f,
                new(x0, -drop, -d + .01f),
                new(x1, -drop, -d + .01f),
                new(x1, -drop - e * .7f, -d + .01f),
                new((x0 + x1) / 2, -drop - e, -d + .01f),
                new(x0, -drop - e * .7f, -d + .01f)
            );
        }
        s.Paint(Mat.Plain, "#39424A", .4f);
        foreach (float x in new[] { .05f, w - .05f })
        {
            if (!hasPosts)
                s.Rod(new(x, -drop - .02f, -d + .03f), new(x, -drop - .65f, 0), .016f, .016f, 6);
            s.Rod(new(x, -drop - .01f, -d + .03f), new(x, -.02f, 0), .016f, .016f, 6);
        }
    }
}
