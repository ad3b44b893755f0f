namespace Korvanth.Engine.Geometry;

/// <summary>
/// Organic shapes as distance functions: bodies, gloves, boots, helmets, rocks. Parts are blended smoothly, then converted to triangles
/// with the surface nets algorithm.
/// </summary>
public sealed class Clay
{
    private readonly List<(Func<Vector3, float> f, Vector3 lo, Vector3 hi, float blend, int op)> _parts = [];

    public Clay Add(Vector3 lo, Vector3 hi, float blend, Func<Vector3, float> f, int op = 0)
    {
        _parts.Add((f, lo, hi, blend, op));
        return this;
    }

    /// <summary>A capsule with different radii at its ends.</summary>
    public Clay Limb(Vector3 a, Vector3 b, float ra, float rb, float blend = .02f, float flat = 1, Vector3 flatAxis = default)
    {
        float r = MathF.Max(ra, rb) + blend;
        var ab = b - a;
        float l2 = MathF.Max(ab.LengthSquared(), 1e-9f);
        return Add(
            Vector3.Min(a, b) - new Vector3(r),
            Vector3.Max(a, b) + new Vector3(r),
            blend,
            p =>
            {
                float t = Math.Clamp(Vector3.Dot(p - a, ab) / l2, 0, 1);
                var d = p - a - ab * t;
                if (flat != 1)
                    d += flatAxis * Vector3.Dot(d, flatAxis) * (1 / flat - 1);
                return d.Length() - Maths.Lerp(ra, rb, t);
            }
        );
    }

    public Clay Egg(Vector3 c, Vector3 r, float blend = .02f, int op = 0) =>
        Add(
            c - r - new Vector3(blend),
            c + r + new Vector3(blend),
            blend,
            p =>
            {
                var q = (p - c) / r;
                float k = q.Length();
                var g = (q / r).Length();
                return k < 1e-5f ? -r.X : k * (k - 1) / g;
            },
            op
        );

    public Clay Brick(Vector3 c, Vector3 half, float round, float blend = .02f, int op = 0, Matrix4x4? turn = null)
    {
        Matrix4x4 inv = Matrix4x4.Identity;
        if (turn is { } m)
            Matrix4x4.Invert(m, out inv);
        float r = turn == null ? 0 : half.Length();
        var ext = turn == null ? half : new Vector3(r);
        return Add(
            c - ext - new Vector3(blend + round),
            c + ext + new Vector3(blend + round),
            blend,
            p =>
            {
                var q = Vector3.Abs(turn == null ? p - c : Vector3.TransformNormal(p - c, inv)) - half + new Vector3(round);
                return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
            },
            op
        );
    }

    /// <summary>The strength of brighter edges and darker hollows.</summary>
    public float Paint = .55f;

    /// <summary>0 joins a part, 1 cuts it out. Bump adds folds or noise to the surface.</summary>
    public Func<Vector3, float>? Bump;

    public float Distance(Vector3 p)
    {
        float d = 1;
        foreach (var s in _parts)
        {
            // Skips parts whose bounding box is too far away.
            if (
                d < 1
                && s.op == 0
                && (p.X < s.lo.X - d || p.Y < s.lo.Y - d || p.Z < s.lo.Z - d || p.X > s.hi.X + d || p.Y > s.hi.Y + d || p.Z > s.hi.Z + d)
            )
                continue;
            float e = s.f(p),
                k = s.blend;
            if (s.op == 1)
            {
                e = -e;
                float h = k <= 0 ? 0 : MathF.Max(k - MathF.Abs(d - e), 0) / k;
                d = MathF.Max(d, e) + h * h * k * .25f;
            }
            else
            {
                float h = k <= 0 ? 0 : MathF.Max(k - MathF.Abs(d - e), 0) / k;
                d = MathF.Min(d, e) - h * h * k * .25f;
            }
        }
        return Bump == null ? d : d + Bump(p);
    }

    /// <summary>The direction away from the surface.</summary>
    public Vector3 Normal(Vector3 p) => Gradient(p, 0.001f);

    private Vector3 Gradient(Vector3 p, float e) =>
        new Vector3(
            Distance(p + new Vector3(e, 0, 0)) - Distance(p - new Vector3(e, 0, 0)),
            Distance(p + new Vector3(0, e, 0)) - Distance(p - new Vector3(0, e, 0)),
            Distance(p + new Vector3(0, 0, e)) - Distance(p - new Vector3(0, 0, e))
        ).Unit();

    /// <summary>
    /// Converts the shape to triangles with the solid's current material. The cell size is 0.006 for first-person hands and 0.015 for a
    /// character.
    /// </summary>
    public void Into(Solid s, float cell, Func<Vector3, (byte, byte, float)>? skin = null, Func<Vector3, Vector3, Vector3>? tint = null)
    {
        Vector3 lo = new(1e9f),
            hi = new(-1e9f);
        foreach (var p in _parts)
            if (p.op == 0)
            {
                lo = Vector3.Min(lo, p.lo);
                hi = Vector3.Max(hi, p.hi);
            }
        lo -= new Vector3(cell * 2);
        hi += new Vector3(cell * 2);
        int nx = (int)((hi.X - lo.X) / cell) + 2,
            ny = (int)((hi.Y - lo.Y) / cell) + 2,
            nz = (int)((hi.Z - lo.Z) / cell) + 2;
        var g = new float[nx * ny * nz];
        int Id(int x, int y, int z) => (z * ny + y) * nx + x;
        Workers.For(
            0,
            nz,
            z =>
            {
                for (int y = 0; y < ny; y++)
                for (int x = 0; x < nx; x++)
                    g[Id(x, y, z)] = Distance(lo + new Vector3(x, y, z) * cell);
            }
        );
        var at = new int[g.Length];
        Array.Fill(at, -1);
        var verts = new List<(int id, Vector3 p)>();
        for (int z = 0; z + 1 < nz; z++)
        for (int y = 0; y + 1 < ny; y++)
        for (int x = 0; x + 1 < nx; x++)
        {
            Vector3 sum = default;
            int n = 0;
            for (int e = 0; e < 12; e++)
            {
                int a = e / 4,
                    i = e % 4 & 1,
                    j = e % 4 >> 1;
                (int x0, int y0, int z0) =
                    a == 0 ? (0, i, j)
                    : a == 1 ? (i, 0, j)
                    : (i, j, 0);
                float f0 = g[Id(x + x0, y + y0, z + z0)],
                    f1 = g[Id(x + x0 + (a == 0 ? 1 : 0), y + y0 + (a == 1 ? 1 : 0), z + z0 + (a == 2 ? 1 : 0))];
                if (f0 < 0 == f1 < 0)
                    continue;
                float t = f0 / (f0 - f1);
                sum += new Vector3(x0 + (a == 0 ? t : 0), y0 + (a == 1 ? t : 0), z0 + (a == 2 ? t : 0));
                n++;
            }
            if (n == 0)
                continue;
            at[Id(x, y, z)] = verts.Count;
            verts.Add((Id(x, y, z), lo + (new Vector3(x, y, z) + sum / n) * cell));
        }
        var made = new Vertex[verts.Count];
        var keep = s.Tint;
        Workers.For(
            0,
            made.Length,
            i =>
            {
                var p = verts[i].p;
                var n = Gradient(p, cell * .4f);
                for (int k = 0; k < 2; k++)
                {
                    p -= n * Math.Clamp(Distance(p), -cell * .5f, cell * .5f);
                    n = Gradient(p, cell * .4f);
                }
                float e = MathF.Max(cell * 1.6f, .012f),
                    ridge = Math.Clamp((Distance(p - n * e) + e) / e, 0, 1),
                    hollow = Math.Clamp((e - Distance(p + n * e)) / e, 0, 1),
                    tone = 1 + Paint * (ridge * .9f - hollow * 1.3f);
                var (b0, b1, w) = skin?.Invoke(p) ?? (s.Bone, s.Bone, 0);
                var an = Vector3.Abs(n);
                var uv =
                    an.Y > .75f ? new Vector2(p.X, p.Z)
                    : an.X > an.Z ? new Vector2(p.Z, -p.Y)
                    : new Vector2(p.X, -p.Y);
                made[i] = new Vertex
                {
                    Position = p.Point(s.Matrix),
                    Normal = n.Direction(s.Matrix).Unit(),
                    Uv = uv * s.UvScale,
                    Tint = Vector3.Min((tint?.Invoke(p, n) ?? keep) * MathF.Max(tone, .3f), Vector3.One),
                    Gloss = s.Gloss,
                    Light = new(1, s.Mask, s.Glow, 1),
                    Chart = -1,
                    Bone0 = b0,
                    Bone1 = b1,
                    Weight1 = w,
                };
            }
        );
        int b = s.Vertices.Count;
        s.Vertices.AddRange(made);
        for (int z = 1; z + 1 < nz; z++)
        for (int y = 1; y + 1 < ny; y++)
        for (int x = 1; x + 1 < nx; x++)
        for (int a = 0; a < 3; a++)
        {
            bool in0 = g[Id(x, y, z)] < 0,
                in1 = g[Id(x + (a == 0 ? 1 : 0), y + (a == 1 ? 1 : 0), z + (a == 2 ? 1 : 0))] < 0;
            if (in0 == in1)
                continue;
            int i0 = at[Id(x, y, z)],
                i1 = a == 0 ? at[Id(x, y - 1, z)] : at[Id(x - 1, y, z)],
                i2 = a == 0 ? at[Id(x, y - 1, z - 1)]
                : a == 1 ? at[Id(x - 1, y, z - 1)]
                : at[Id(x - 1, y - 1, z)],
                i3 = a == 2 ? at[Id(x, y - 1, z)] : at[Id(x, y, z - 1)];
            if (i0 < 0 || i1 < 0 || i2 < 0 || i3 < 0)
                continue;
            s.Tri(b + i0, b + i1, b + i2);
            s.Tri(b + i0, b + i2, b + i3);
        }
    }
}
