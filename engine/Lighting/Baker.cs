using System.Diagnostics;
using System.Runtime.InteropServices;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>
/// Bakes sky light, bounced light and soft sunlight. Flat faces get texels in one light map, small faces
/// values per vertex, and moving things read a grid of probes. rgb = sqrt(light / 2), a = share of the sun seen.
/// </summary>
public sealed class Baker(Solid level, Light light)
{
    public int Size = 1024;
    public float TexelsPerMetre = 9;
    public int Samples = 96;
    public int Bounces = 2;
    public string Report = "";
    public byte[] Map = [];
    private Rays _rays = null!;
    private Vector4[] _texels = [];
    private static readonly Vector3[]?[] _sets = new Vector3[1025][];
    private readonly float[] _glow = level.Vertices.Select(v => v.Chart < 0 ? v.Light.Z : 0).ToArray();

    /// <summary>Directions around +z, denser where they count more.</summary>
    private static Vector3[] Cosine(int n)
    {
        var r = new Vector3[n];
        for (int i = 0; i < n; i++)
        {
            float u = (i + .5f) / n,
                a = i * 2.39996323f,
                s = MathF.Sqrt(u);
            r[i] = new(MathF.Cos(a) * s, MathF.Sin(a) * s, MathF.Sqrt(1 - u));
        }
        return r;
    }

    public void Run()
    {
        var clock = Stopwatch.StartNew();
        _rays = new Rays(level.Vertices, level.Indices, t => level.TriangleMaterials[t] != Mat.Sign);
        TexelsPerMetre = ChartPacker.Pack(level.Charts, Size, TexelsPerMetre);
        double t0 = clock.Elapsed.TotalSeconds;
        _texels = new Vector4[Size * Size];
        var flat = new Vector4[level.Vertices.Count];
        Array.Fill(flat, new(0, 0, 0, 1));
        _vertexLight = flat;
        var rows = level.Charts.Where(c => c.Width > 0).SelectMany(c => Enumerable.Range(0, c.Height).Select(y => (c, y))).ToArray();
        // corners that meet are lit once: faster, and rounded things stay smooth
        var single = Enumerable
            .Range(0, level.Vertices.Count)
            .Where(i => level.Vertices[i].Chart < 0)
            .GroupBy(i =>
            {
                Vector3 q = level.Vertices[i].Position * 400,
                    m = level.Vertices[i].Normal * 16;
                return (
                    (int)MathF.Round(q.X),
                    (int)MathF.Round(q.Y),
                    (int)MathF.Round(q.Z),
                    (int)MathF.Round(m.X),
                    (int)MathF.Round(m.Y),
                    (int)MathF.Round(m.Z)
                );
            })
            .Select(g => g.ToArray())
            .ToArray();
        for (int pass = 0; pass <= Bounces; pass++)
        {
            var next = new Vector4[_texels.Length];
            bool last = pass == Bounces;
            int n = last ? Samples : Samples / 2;
            Parallel.ForEach(
                rows,
                r =>
                {
                    var (c, y) = r;
                    for (int x = 0; x < c.Width; x++)
                    {
                        float px = c.Min.X + (x - 1 + .5f) / c.InnerWidth * (c.Max.X - c.Min.X),
                            py = c.Min.Y + (y - 1 + .5f) / c.InnerHeight * (c.Max.Y - c.Min.Y);
                        next[(c.Y + y) * Size + c.X + x] = Gather(
                            c.Origin + c.AxisU * px + c.AxisV * py,
                            c.Normal,
                            n,
                            x * 7 + y * 131,
                            pass > 0
                        );
                    }
                }
            );
            Parallel.ForEach(level.Charts.Where(c => c.Width > 0), c => Mend(next, c, last));
            var nv = new Vector4[flat.Length];
            Array.Copy(flat, nv, flat.Length);
            Parallel.ForEach(
                single,
                same =>
                {
                    var v = level.Vertices[same[0]];
                    var g = Gather(v.Position + v.Normal * .02f, v.Normal, n, same[0] * 13, pass > 0);
                    foreach (int i in same)
                        nv[i] = g.W < 0 ? new(.02f, .02f, .02f, 0) : g;
                }
            );
            _texels = next;
            flat = nv;
            _vertexLight = flat;
        }
        _texels[0] = _texels[1] = _texels[Size] = _texels[Size + 1] = new(2, 2, 2, 1); // white corner for faces lit per vertex
        Map = new byte[Size * Size * 4];
        for (int i = 0; i < _texels.Length; i++)
        {
            var e = Encode(_texels[i]);
            Map[i * 4] = (byte)(e.X * 255 + .5f);
            Map[i * 4 + 1] = (byte)(e.Y * 255 + .5f);
            Map[i * 4 + 2] = (byte)(e.Z * 255 + .5f);
            Map[i * 4 + 3] = (byte)(e.W * 255 + .5f);
        }
        var verts = CollectionsMarshal.AsSpan(level.Vertices);
        for (int i = 0; i < verts.Length; i++)
        {
            ref var v = ref verts[i];
            if (v.Chart < 0)
            {
                v.LightUv = new(1f / Size);
                v.Light =
                    _glow[i] > .3f ? Vector4.One
                    : _glow[i] > 0 ? new(.6f, .6f, .6f, 1)
                    : Encode(flat[i]);
            }
            else
            {
                v.LightUv = Uv(level.Charts[v.Chart], v.LightUv);
                v.Light = Vector4.One;
            }
        }
        _packed = true;
        Report =
            $"{level.Indices.Count / 3} triangles, {level.Charts.Count} charts, {rows.Sum(r => r.c.Width)} texels, {single.Length} vertices: pack {t0:F2} s, all {clock.Elapsed.TotalSeconds:F1} s";
    }

    private Vector4[] _vertexLight = [];
    private bool _packed;

    /// <summary>After loading from disk: what probes need to see bounced light.</summary>
    public void Restore()
    {
        _rays = new Rays(level.Vertices, level.Indices, t => level.TriangleMaterials[t] != Mat.Sign);
        _texels = new Vector4[Size * Size];
        _packed = true;
        for (int i = 0; i < _texels.Length; i++)
            _texels[i] = Decode(new Vector4(Map[i * 4], Map[i * 4 + 1], Map[i * 4 + 2], Map[i * 4 + 3]) / 255);
        _vertexLight = new Vector4[level.Vertices.Count];
        for (int i = 0; i < _vertexLight.Length; i++)
            _vertexLight[i] = Decode(level.Vertices[i].Light);
    }

    private static Vector4 Decode(Vector4 e) => new(e.X * e.X * 2, e.Y * e.Y * 2, e.Z * e.Z * 2, e.W);

    private static Vector4 Encode(Vector4 l) =>
        new(
            MathF.Min(1, MathF.Sqrt(MathF.Max(0, l.X) / 2)),
            MathF.Min(1, MathF.Sqrt(MathF.Max(0, l.Y) / 2)),
            MathF.Min(1, MathF.Sqrt(MathF.Max(0, l.Z) / 2)),
            Math.Clamp(l.W, 0, 1)
        );

    private Vector2 Uv(Chart c, Vector2 m) =>
        new(
            (c.X + 1 + (m.X - c.Min.X) / (c.Max.X - c.Min.X) * c.InnerWidth) / Size,
            (c.Y + 1 + (m.Y - c.Min.Y) / (c.Max.Y - c.Min.Y) * c.InnerHeight) / Size
        );

    /// <summary>Light arriving at a point: w is the sun's share, or -1 when the point lies inside something.</summary>
    private Vector4 Gather(Vector3 p, Vector3 n, int count, int seed, bool bounced)
    {
        var t = Vector3.Cross(MathF.Abs(n.Y) > .9f ? Vector3.UnitX : Vector3.UnitY, n).Unit();
        var b = Vector3.Cross(n, t);
        p += n * .006f;
        float spin = Noise.Rnd(seed, 1) * MathF.Tau,
            cs = MathF.Cos(spin),
            sn = MathF.Sin(spin);
        int inside = 0,
            taken = 0;
        Vector3 sum = default;
        // a set of its own for every count: each n-th of a larger spiral would leave out half the sky
        foreach (var l in _sets[count] ??= Cosine(count))
        {
            var d = t * (l.X * cs - l.Y * sn) + b * (l.X * sn + l.Y * cs) + n * l.Z;
            taken++;
            int h = _rays.Hit(p, d, 60, out float dist, out float u, out float v, out bool back);
            if (h < 0)
                sum += light.Sky(d);
            else if (back)
            {
                if (dist < 1.5f)
                    inside++;
            }
            else if (bounced)
                sum += Reflect(h, u, v);
        }
        if (inside * 3 > taken)
            return new(0, 0, 0, -1);
        return new(sum / taken + Lamps(p, n), Vector3.Dot(n, -light.SunDirection) <= 0 ? 0 : SunSeen(p, seed, 12));
    }

    private Vector3 Lamps(Vector3 p, Vector3 n)
    {
        Vector3 sum = default;
        foreach (var (at, power) in light.Lamps)
        {
            var d = at - p;
            float l = d.Length();
            if (l > 14 || l < .05f)
                continue;
            d /= l;
            float c = Vector3.Dot(d, n) * (.6f + .4f * d.Y) * (1 - l / 14);
            if (c > .002f && !_rays.Blocked(p, d, l - .15f))
                sum += power * (c / (.3f + l * l));
        }
        return sum;
    }

    private float SunSeen(Vector3 p, int seed, int n)
    {
        var s = -light.SunDirection;
        var t = Vector3.Cross(Vector3.UnitX, s).Unit();
        var b = Vector3.Cross(s, t);
        int open = 0;
        float r0 = Noise.Rnd(seed, 9) * MathF.Tau;
        for (int i = 0; i < n; i++)
        {
            float r = MathF.Sqrt((i + .5f) / n) * light.SunSize,
                a = i * 2.4f + r0;
            if (!_rays.Blocked(p, s + t * (MathF.Cos(a) * r) + b * (MathF.Sin(a) * r), 120))
                open++;
        }
        return open / (float)n;
    }

    private Vector3 Reflect(int tri, float u, float v)
    {
        Vertex a = level.Vertices[level.Indices[tri * 3]],
            b = level.Vertices[level.Indices[tri * 3 + 1]],
            c = level.Vertices[level.Indices[tri * 3 + 2]];
        float w = 1 - u - v;
        Vector4 l;
        if (a.Chart >= 0)
        {
            var uv = a.LightUv * w + b.LightUv * u + c.LightUv * v;
            uv = _packed ? uv * Size : Uv(level.Charts[a.Chart], uv) * Size;
            l = _texels[Math.Clamp((int)uv.Y, 0, Size - 1) * Size + Math.Clamp((int)uv.X, 0, Size - 1)];
        }
        else
            l =
                _vertexLight[level.Indices[tri * 3]] * w
                + _vertexLight[level.Indices[tri * 3 + 1]] * u
                + _vertexLight[level.Indices[tri * 3 + 2]] * v;
        var n = (a.Normal * w + b.Normal * u + c.Normal * v).Unit();
        var e = new Vector3(l.X, l.Y, l.Z) + light.Sun * (l.W * MathF.Max(0, -Vector3.Dot(n, light.SunDirection)));
        // where lamps are sampled directly, their bright faces would count twice, and leave stains
        float shine = _glow[level.Indices[tri * 3]];
        return e * a.Tint * (level.TriangleMaterials[tri] == Mat.Leaf ? .55f : .6f)
            + a.Tint * (shine > .3f && light.Lamps.Count > 0 ? 0 : shine * 4);
    }

    /// <summary>Texels inside walls take their neighbours' light; then a light blur inside the chart removes grain.</summary>
    private void Mend(Vector4[] m, Chart c, bool last)
    {
        for (int k = 0; k < 6; k++)
        {
            var fix = new List<(int, Vector4)>();
            for (int y = 0; y < c.Height; y++)
            for (int x = 0; x < c.Width; x++)
            {
                int i = (c.Y + y) * Size + c.X + x;
                if (m[i].W >= 0)
                    continue;
                Vector4 s = default;
                int n = 0;
                for (int j = -1; j <= 1; j++)
                for (int q = -1; q <= 1; q++)
                {
                    int X = x + q,
                        Y = y + j;
                    if (X < 0 || Y < 0 || X >= c.Width || Y >= c.Height)
                        continue;
                    var o = m[(c.Y + Y) * Size + c.X + X];
                    if (o.W >= 0)
                    {
                        s += o;
                        n++;
                    }
                }
                if (n > 0)
                    fix.Add((i, s / n));
            }
            if (fix.Count == 0)
                break;
            foreach (var (i, v) in fix)
                m[i] = v;
        }
        for (int y = 0; y < c.Height; y++)
        for (int x = 0; x < c.Width; x++)
        {
            ref var v = ref m[(c.Y + y) * Size + c.X + x];
            if (v.W < 0)
                v = new(.03f, .03f, .03f, 0);
        }
        if (!last)
            return;
        var copy = new Vector4[c.Width * c.Height];
        for (int y = 0; y < c.Height; y++)
        for (int x = 0; x < c.Width; x++)
            copy[y * c.Width + x] = m[(c.Y + y) * Size + c.X + x];
        for (int y = 0; y < c.Height; y++)
        for (int x = 0; x < c.Width; x++)
        {
            Vector4 s = default;
            float n = 0;
            for (int j = -1; j <= 1; j++)
            for (int q = -1; q <= 1; q++)
            {
                int X = Math.Clamp(x + q, 0, c.Width - 1),
                    Y = Math.Clamp(y + j, 0, c.Height - 1);
                float w = (q == 0 ? 2 : 1) * (j == 0 ? 2 : 1);
                s += copy[Y * c.Width + X] * w;
                n += w;
            }
            m[(c.Y + y) * Size + c.X + x] = s / n;
        }
    }

    /// <summary>Light from six sides at a point in the air, plus the sun's share: all a moving object needs.</summary>
    public (Vector3[] sides, float sun) Probe(Vector3 p)
    {
        ReadOnlySpan<Vector3> s = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        var r = new Vector3[6];
        for (int i = 0; i < 6; i++)
        {
            var g = Gather(p, s[i], 256, i * 31, true);
            r[i] = new(g.X, g.Y, g.Z);
        }
        return (r, SunSeen(p, 1, 24));
    }
}
