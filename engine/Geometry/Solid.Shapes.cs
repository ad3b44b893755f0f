namespace Korvanth.Engine.Geometry;

// Shapes that are made of many faces.
public sealed partial class Solid
{
    public void Box(float x, float y, float z, float w, float h, float d, float bevel = 0, string skip = "") =>
        Box(new Vector3(x, y, z), new Vector3(w, h, d), bevel, skip);

    /// <summary>A box by its centre. Bevelled edges are a little brighter, as if they were worn.</summary>
    public void Box(Vector3 c, Vector3 size, float bevel = 0, string skip = "", float topX = 1, float topZ = 1)
    {
        var h = size / 2;
        float b = Math.Min(bevel, Math.Min(h.X, Math.Min(h.Y, h.Z)) * .9f);
        ReadOnlySpan<Vector3> dirs = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        const string names = "RLTBFN"; // right, left, top, bottom, far, near
        for (int f = 0; f < 6; f++)
        {
            if (skip.Contains(names[f]))
                continue;
            int a = f / 2;
            float s = f % 2 == 0 ? 1 : -1;
            Vector3 K(float u, float v) =>
                a == 0 ? new(s, u, v)
                : a == 1 ? new(u, s, v)
                : new(u, v, s);
            Side(dirs[f], (K(-1, -1), a), (K(1, -1), a), (K(1, 1), a), (K(-1, 1), a));
        }
        if (b <= 0)
            return;
        var keep = Tint;
        Tint = Vector3.Min(keep * EdgeTint, Vector3.One);
        for (int a = 0; a < 3; a++)
        for (int e = 0; e < 4; e++)
        {
            float u = e % 2 == 0 ? 1 : -1,
                v = e / 2 == 0 ? 1 : -1;
            int a1 = (a + 1) % 3,
                a2 = (a + 2) % 3;
            Vector3 K(float along)
            {
                Vector3 s = default;
                s[a] = along;
                s[a1] = u;
                s[a2] = v;
                return s;
            }
            string nm = $"{names[a1 * 2 + (u > 0 ? 0 : 1)]}{names[a2 * 2 + (v > 0 ? 0 : 1)]}";
            if (skip.Contains(nm[0]) || skip.Contains(nm[1]))
                continue;
            Side(K(0), (K(-1), a1), (K(1), a1), (K(1), a2), (K(-1), a2));
        }
        for (int k = 0; k < 8; k++)
        {
            var s = new Vector3(k % 2 == 0 ? 1 : -1, k / 2 % 2 == 0 ? 1 : -1, k / 4 == 0 ? 1 : -1);
            if (skip.Contains(s.Y > 0 ? 'T' : 'B'))
                continue;
            Side(s, (s, 0), (s, 1), (s, 2));
        }
        Tint = keep;

        // The corners are given by their signs, and each is moved onto one of its three faces.
        void Side(Vector3 outward, params ReadOnlySpan<(Vector3 Signs, int Face)> corners)
        {
            Span<Vector3> pts = stackalloc Vector3[corners.Length],
                sharp = stackalloc Vector3[corners.Length];
            for (int i = 0; i < corners.Length; i++)
            {
                var (s, face) = corners[i];
                var onFace = Vector3.One;
                onFace[face] = 0;
                (pts[i], sharp[i]) = (Taper(s * h - s * b * onFace), Taper(s * h));
            }
            Facet(outward, pts, default, default, b > 0 ? sharp : default);
        }

        Vector3 Taper(Vector3 p)
        {
            float t = (p.Y / h.Y + 1) / 2;
            p.X *= Maths.Lerp(1, topX, t);
            p.Z *= Maths.Lerp(1, topZ, t);
            return c + p;
        }
    }

    /// <summary>Rotates a profile (radius, height) around y. Edges sharper than about 40 degrees remain hard.</summary>
    public void Lathe(int sides, bool caps, params ReadOnlySpan<Vector2> prof)
    {
        for (int i = 0; i + 1 < prof.Length; i++)
        {
            Vector2 a = prof[i],
                b = prof[i + 1],
                d = b - a;
            if (d.LengthSquared() < 1e-9f)
                continue;
            Vector2 N(Vector2 t) => Vector2.Normalize(new(t.Y, -t.X));
            Vector2 na = N(d),
                nb = na;
            if (i > 0)
            {
                var m = N(a - prof[i - 1]);
                if (Vector2.Dot(m, N(d)) > .76f)
                    na = Vector2.Normalize(m + na);
            }
            if (i + 2 < prof.Length)
            {
                var m = N(prof[i + 2] - b);
                if (Vector2.Dot(m, N(d)) > .76f)
                    nb = Vector2.Normalize(m + nb);
            }
            for (int s = 0; s < sides; s++)
            {
                float t0 = s * MathF.Tau / sides,
                    t1 = (s + 1) * MathF.Tau / sides;
                Vector3 R(float t, Vector2 p) => new(MathF.Cos(t) * p.X, p.Y, MathF.Sin(t) * p.X);
                float k = MathF.Max(a.X, b.X) * UvScale,
                    va = a.Y * UvScale,
                    vb = va - d.Length() * UvScale;
                Facet(
                    R((t0 + t1) / 2, na),
                    [R(t0, a), R(t1, a), R(t1, b), R(t0, b)],
                    [R(t0, na), R(t1, na), R(t1, nb), R(t0, nb)],
                    [new(t0 * k, va), new(t1 * k, va), new(t1 * k, vb), new(t0 * k, vb)]
                );
            }
        }
        if (!caps)
            return;
        for (int e = 0; e < 2; e++)
        {
            var p = e == 0 ? prof[0] : prof[^1];
            if (p.X < 1e-4f)
                continue;
            var ring = new Vector3[sides];
            for (int s = 0; s < sides; s++)
                ring[s] = new(MathF.Cos(s * MathF.Tau / sides) * p.X, p.Y, MathF.Sin(s * MathF.Tau / sides) * p.X);
            bool up = e == 0 ? prof[0].Y > prof[^1].Y : prof[^1].Y > prof[0].Y;
            Poly(up ? Vector3.UnitY : -Vector3.UnitY, ring);
        }
    }

    /// <summary>A cylinder between two points.</summary>
    public void Rod(Vector3 a, Vector3 b, float ra, float rb, int sides = 10, bool caps = true, float bevel = 0)
    {
        var y = (b - a).Unit();
        var x = Vector3.Cross(MathF.Abs(y.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, y).Unit();
        var z = Vector3.Cross(x, y);
        float l = (b - a).Length();
        Push(Place.Of(x, y, z, a));
        if (bevel > 0)
            Lathe(sides, caps, new(ra - bevel, 0), new(ra, bevel), new(rb, l - bevel), new(rb - bevel, l));
        else
            Lathe(sides, caps, new(ra, 0), new(rb, l));
        Pop();
    }

    public void Ball(Vector3 c, Vector3 r, int sides = 12, int rings = 7, float from = -90, float to = 90)
    {
        Span<Vector2> p = stackalloc Vector2[rings + 1];
        for (int i = 0; i <= rings; i++)
        {
            float t = Maths.Lerp(from, to, i / (float)rings) * Maths.DegToRad;
            p[i] = new(MathF.Max(MathF.Cos(t), 0), MathF.Sin(t));
        }
        Push(Matrix4x4.CreateScale(r) * Matrix4x4.CreateTranslation(c));
        Lathe(sides, false, p);
        Pop();
    }

    /// <summary>Extrudes an outline (x, y) along z with bevelled edges, for guns and signs.</summary>
    public void Slab(ReadOnlySpan<Vector2> outline, float z0, float z1, float bevel = 0, float taper = 0)
    {
        var o = outline.ToArray();
        if (Outline.Area(o) < 0)
            Array.Reverse(o);
        int n = o.Length;
        var inner = new Vector2[n];
        for (int i = 0; i < n; i++)
        {
            Vector2 a = Vector2.Normalize(o[i] - o[(i + n - 1) % n]),
                b = Vector2.Normalize(o[(i + 1) % n] - o[i]);
            Vector2 na = new(-a.Y, a.X),
                nb = new(-b.Y, b.X),
                m = na + nb;
            float k = m.LengthSquared() < .05f ? 1 : 2 / m.LengthSquared();
            inner[i] = o[i] + m * Math.Min(k, 2f) * (bevel + taper);
        }
        var tris = Outline.Triangulate(inner);
        for (int e = 0; e < 2; e++)
        {
            float z = e == 0 ? z0 : z1,
                zi = e == 0 ? z0 + bevel : z1 - bevel;
            var dir = new Vector3(0, 0, e == 0 ? -1 : 1);
            if (UseCharts)
                BeginFace(new(o[0], z), Vector3.UnitX, Vector3.UnitY, dir);
            for (int t = 0; t < tris.Count; t += 3)
            {
                int i = tris[t],
                    j = tris[t + 1],
                    k = tris[t + 2];
                Bevelled(dir, [new(inner[i], z), new(inner[j], z), new(inner[k], z)], [new(o[i], z), new(o[j], z), new(o[k], z)]);
            }
            if (UseCharts)
                EndFace();
            if (bevel <= 0)
                continue;
            var keep = Tint;
            Tint = Vector3.Min(keep * EdgeTint, Vector3.One);
            for (int i = 0; i < n; i++)
            {
                int j = (i + 1) % n;
                var d = Vector2.Normalize(o[j] - o[i]);
                Bevelled(
                    new Vector3(d.Y, -d.X, dir.Z),
                    [new(inner[i], z), new(inner[j], z), new(o[j], zi), new(o[i], zi)],
                    [new(o[i], z), new(o[j], z), new(o[j], z), new(o[i], z)]
                );
            }
            Tint = keep;
        }
        for (int i = 0; i < n; i++)
        {
            int j = (i + 1) % n;
            var d = Vector2.Normalize(o[j] - o[i]);
            Bevelled(
                new Vector3(d.Y, -d.X, 0),
                [new(o[i], z0 + bevel), new(o[j], z0 + bevel), new(o[j], z1 - bevel), new(o[i], z1 - bevel)],
                [new(o[i], z0), new(o[j], z0), new(o[j], z1), new(o[i], z1)]
            );
        }

        // A tapered edge is wider than its bevel, and stays.
        void Bevelled(Vector3 outward, ReadOnlySpan<Vector3> pts, ReadOnlySpan<Vector3> sharp) =>
            Facet(outward, pts, default, default, bevel > 0 && taper == 0 ? sharp : default);
    }

    /// <summary>A tube along a path with an elliptical section. Used for cables, palm trunks and limbs.</summary>
    public void Tube(ReadOnlySpan<Vector3> path, Func<int, Vector2> radius, int sides = 8, bool caps = true)
    {
        int n = path.Length;
        var rings = new Vector3[n][];
        var norms = new Vector3[n][];
        Vector3 side = default;
        for (int i = 0; i < n; i++)
        {
            var t = (path[Math.Min(i + 1, n - 1)] - path[Math.Max(i - 1, 0)]).Unit();
            if (i == 0)
                side = Vector3.Cross(MathF.Abs(t.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, t).Unit();
            side = (side - t * Vector3.Dot(side, t)).Unit();
            var up = Vector3.Cross(t, side);
            var r = radius(i);
            rings[i] = new Vector3[sides];
            norms[i] = new Vector3[sides];
            for (int s = 0; s < sides; s++)
            {
                float a = s * MathF.Tau / sides;
                float c = MathF.Cos(a),
                    q = MathF.Sin(a);
                rings[i][s] = path[i] + side * c * r.X + up * q * r.Y;
                norms[i][s] = (side * c / MathF.Max(r.X, 1e-4f) + up * q / MathF.Max(r.Y, 1e-4f)).Unit();
            }
        }
        float v = 0;
        for (int i = 0; i + 1 < n; i++)
        {
            float l = (path[i + 1] - path[i]).Length();
            for (int s = 0; s < sides; s++)
            {
                int t = (s + 1) % sides;
                float u0 = s / (float)sides,
                    u1 = (s + 1) / (float)sides;
                Facet(
                    norms[i][s] + norms[i][t],
                    [rings[i][s], rings[i][t], rings[i + 1][t], rings[i + 1][s]],
                    [norms[i][s], norms[i][t], norms[i + 1][t], norms[i + 1][s]],
                    [new(u0, v), new(u1, v), new(u1, v + l), new(u0, v + l)]
                );
            }
            v += l;
        }
        if (!caps)
            return;
        Poly(path[0] - path[1], rings[0]);
        Poly(path[^1] - path[^2], rings[^1]);
    }
}
