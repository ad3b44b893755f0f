using System.Buffers;

namespace Korvanth.Workshop.Items;

/// <summary>
/// A photograph of a solid taken without window or graphics card. The shapes are kept as samples (two by two for each
/// pixel), so that any number of paints can be developed from one exposure.
/// </summary>
public sealed class Shot
{
    public struct Sample
    {
        public int At;
        public Vector3 Normal; // x right, y up, z towards the eye
        public Vector3 Tint; // linear
        public Vector2 Uv; // pattern units
        public float Open;
        public float Gloss;
        public float Mask;
        public float Tone; // shade of the part under a skin
        public float Glow;
    }

    public readonly Sample[] Samples;
    public readonly int Size;
    public readonly SkinFrame Frame;

    /// <summary>yaw, pitch, roll turn the thing in front of the eye, which looks along -x at yaw 0 (z to the right).</summary>
    public Shot(Solid s, int size, float yaw, float pitch, float roll, float fill = .90f, bool occlude = false)
    {
        Size = size * 2;
        var turn =
            Matrix4x4.CreateRotationY(yaw * Maths.DegToRad)
            * Matrix4x4.CreateRotationZ(pitch * Maths.DegToRad)
            * Matrix4x4.CreateRotationX(roll * Maths.DegToRad);
        int n = s.Vertices.Count;
        var p = new Vector3[n];
        var nm = new Vector3[n];
        Vector3 lo = new(1e9f),
            hi = -lo;
        Frame = SkinFrame.Of(s);
        for (int i = 0; i < n; i++)
        {
            var v = s.Vertices[i];
            var q = Vector3.Transform(v.Position, turn);
            var m = Vector3.TransformNormal(v.Normal, turn);
            p[i] = new(q.Z, q.Y, q.X);
            nm[i] = new(m.Z, m.Y, m.X);
        }
        foreach (int i in s.Indices)
        {
            lo = Vector3.Min(lo, p[i]);
            hi = Vector3.Max(hi, p[i]);
        }
        float k = Size * fill / MathF.Max(hi.X - lo.X, hi.Y - lo.Y);
        var mid = (lo + hi) / 2;
        for (int i = 0; i < n; i++)
            p[i] = new(Size / 2f + (p[i].X - mid.X) * k, Size / 2f - (p[i].Y - mid.Y) * k, p[i].Z * k);
        int area = Size * Size;
        var depth = ArrayPool<float>.Shared.Rent(area);
        var hit = ArrayPool<(int Triangle, float B, float C)>.Shared.Rent(area);
        Array.Fill(depth, -1e9f, 0, area);
        var vs = s.Vertices;
        const int bands = 16;
        var count = new int[bands + 1];
        Parallel.For(
            0,
            bands,
            band =>
            {
                int b0 = Size * band / bands,
                    b1 = Size * (band + 1) / bands;
                for (int t = 0; t < s.Indices.Count; t += 3)
                {
                    int ia = s.Indices[t],
                        ib = s.Indices[t + 1],
                        ic = s.Indices[t + 2];
                    Vector3 a = p[ia],
                        b = p[ib],
                        c = p[ic];
                    float y0 = MathF.Min(a.Y, MathF.Min(b.Y, c.Y)),
                        y1 = MathF.Max(a.Y, MathF.Max(b.Y, c.Y));
                    if (y1 < b0 || y0 >= b1 || nm[ia].Z < -.02f && nm[ib].Z < -.02f && nm[ic].Z < -.02f)
                        continue;
                    float twice = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
                    if (MathF.Abs(twice) < 1e-6f)
                        continue;
                    float inv = 1 / twice;
                    int xa = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.X, MathF.Min(b.X, c.X)) - .5f)),
                        xb = Math.Min(Size - 1, (int)MathF.Floor(MathF.Max(a.X, MathF.Max(b.X, c.X)) - .5f));
                    for (
                        int y = Math.Max(b0, (int)MathF.Ceiling(y0 - .5f)), ye = Math.Min(b1 - 1, (int)MathF.Floor(y1 - .5f));
                        y <= ye;
                        y++
                    )
                    for (int x = xa; x <= xb; x++)
                    {
                        float px = x + .5f - a.X,
                            py = y + .5f - a.Y,
                            wb = (px * (c.Y - a.Y) - py * (c.X - a.X)) * inv,
                            wc = ((b.X - a.X) * py - (b.Y - a.Y) * px) * inv;
                        if (wb < -1e-4f || wc < -1e-4f || wb + wc > 1.0001f)
                            continue;
                        float z = a.Z + (b.Z - a.Z) * wb + (c.Z - a.Z) * wc;
                        int i = y * Size + x;
                        if (z <= depth[i])
                            continue;
                        depth[i] = z;
                        hit[i] = (t, wb, wc);
                    }
                }
                for (int i = b0 * Size; i < b1 * Size; i++)
                    if (depth[i] > -1e8f)
                        count[band + 1]++;
            }
        );
        for (int i = 0; i < bands; i++)
            count[i + 1] += count[i];
        // hollows seen in the depths around a point: models for pictures only need no rays
        float Open(int i)
        {
            const int rings = 2,
                spokes = 8;
            float hidden = 0,
                z = depth[i],
                reach = Size * .045f;
            int x = i % Size,
                y = i / Size;
            for (int r = 1; r <= rings; r++)
            for (int q = 0; q < spokes; q++)
            {
                var (dx, dy) = _around[q * rings + r - 1];
                int u = x + (int)(dx * reach),
                    v = y + (int)(dy * reach);
                if ((uint)u >= (uint)Size || (uint)v >= (uint)Size)
                    continue;
                float d = (depth[v * Size + u] - z) / (reach * r / rings);
                if (d is > .12f and < 4)
                    hidden += MathF.Min(d, 1) * (d > 2 ? 2 - d * .5f : 1);
            }
            return 1 - .95f * hidden / (rings * spokes);
        }
        var samples = Samples = new Sample[count[bands]];
        Parallel.For(
            0,
            bands,
            band =>
            {
                int n = count[band];
                for (int i = Size * band / bands * Size; i < Size * (band + 1) / bands * Size; i++)
                {
                    if (depth[i] < -1e8f)
                        continue;
                    var (t, wb, wc) = hit[i];
                    float wa = 1 - wb - wc;
                    int ia = s.Indices[t],
                        ib = s.Indices[t + 1],
                        ic = s.Indices[t + 2];
                    Vertex va = vs[ia],
                        vb = vs[ib],
                        vc = vs[ic];
                    var l = va.Light * wa + vb.Light * wb + vc.Light * wc;
                    samples[n++] = new Sample
                    {
                        At = i,
                        Normal = (nm[ia] * wa + nm[ib] * wb + nm[ic] * wc).Unit(),
                        Tint = va.Tint * wa + vb.Tint * wb + vc.Tint * wc,
                        Uv = Frame.Place(va.LightUv * wa + vb.LightUv * wb + vc.LightUv * wc),
                        Open = occlude ? Open(i) : l.X * l.X,
                        Gloss = va.Gloss * wa + vb.Gloss * wb + vc.Gloss * wc,
                        Mask = l.Y,
                        Tone = l.W * 2,
                        Glow = l.Z,
                    };
                }
            }
        );
        ArrayPool<float>.Shared.Return(depth);
        ArrayPool<(int, float, float)>.Shared.Return(hit);
    }

    private static readonly (float, float)[] _around =
    [
        .. Enumerable.Range(0, 16).Select(i => (MathF.Cos(i * 2.39996f) * (i % 2 + 1) * .5f, MathF.Sin(i * 2.39996f) * (i % 2 + 1) * .5f)),
    ];

    /// <summary>Develops the picture. Light as on the menu's stage: soft white from the front left, low orange sun behind.</summary>
    public Bitmap Develop(Skin? skin, Vector3 rim, float exposure = 1)
    {
        int n = Size / 2;
        var sum = ArrayPool<Vector4>.Shared.Rent(Size * Size);
        Array.Clear(sum, 0, Size * Size);
        Parallel.For(
            0,
            (Samples.Length + 2047) / 2048,
            b =>
            {
                for (int i = b * 2048, e = Math.Min(Samples.Length, i + 2048); i < e; i++)
                    sum[Samples[i].At] = new(Light(Samples[i], skin, rim, exposure), 1);
            }
        );
        var r = new Bitmap(n, n);
        for (int y = 0; y < n; y++)
        for (int x = 0; x < n; x++)
        {
            int i = y * 2 * Size + x * 2;
            r.Pixels[y * n + x] = (sum[i] + sum[i + 1] + sum[i + Size] + sum[i + Size + 1]) / 4;
        }
        ArrayPool<Vector4>.Shared.Return(sum);
        return r;
    }

    private static readonly Vector3 _key = Vector3.Normalize(new Vector3(-.48f, .62f, .62f)),
        _sun = Vector3.Normalize(new Vector3(.66f, .52f, -.42f)),
        _half = Vector3.Normalize(Vector3.Normalize(new Vector3(-.48f, .62f, .62f)) + Vector3.UnitZ);

    private Vector3 Light(in Sample s, Skin? skin, Vector3 rim, float exposure)
    {
        var n = s.Normal;
        var albedo = s.Tint;
        float gloss = s.Gloss,
            metal = Maths.Smooth(.96f, 1, s.Gloss),
            glow = s.Glow * 6;
        if (skin != null && s.Mask > .5f)
        {
            var p = skin.At(s.Uv.X, s.Uv.Y, Frame.Length);
            var c = new Vector3(p.X, p.Y, p.Z);
            c = Vector3.Max(c, Vector3.Zero);
            albedo = c * c * s.Tone;
            gloss = Math.Clamp(skin.Gloss * (.55f + MathF.Max(p.W, 0) * .9f), 0, 1);
            metal = skin.Metal * Math.Clamp(.5f + p.W, 0, 1);
            if (p.W < 0)
                glow = -p.W * .9f;
        }
        else if (skin != null && s.Glow <= 0)
        {
            // coloured fittings take the skin's accent, black and steel stay
            float top = MathF.Max(albedo.X, MathF.Max(albedo.Y, albedo.Z)),
                low = MathF.Min(albedo.X, MathF.Min(albedo.Y, albedo.Z)),
                hue = Maths.Smooth(.45f, .70f, (top - low) / (top + .004f));
            // rubber grips only get a breath of it
            var take =
                s.Gloss < .15f
                    ? new Vector3(.016f, .019f, .022f) + skin.Accent * skin.Accent * .05f
                    : skin.Accent * skin.Accent * MathF.Min(1, .25f + top * 1.1f);
            albedo = Vector3.Lerp(albedo, take, hue);
        }
        float up = n.Y * .5f + .5f,
            k = MathF.Max(Vector3.Dot(n, _key), 0),
            w = MathF.Max(Vector3.Dot(n, _sun) * .8f + .2f, 0),
            face = MathF.Max(n.Z, 0),
            edge = MathF.Pow(1 - face, 3);
        var ambient = Vector3.Lerp(new(.30f, .22f, .20f), new(.46f, .50f, .62f), up);
        float open = s.Open;
        var c0 =
            albedo
            * (1 - metal * .62f)
            * (
                ambient * open
                + new Vector3(1.18f, 1.12f, 1.04f) * k * (.5f + .5f * open)
                + new Vector3(1.35f, .72f, .34f) * w * (.4f + .6f * open) * .75f
            );
        // what a polished surface sees: a long soft lamp above, a dark floor, a warm horizon
        // flat steel would mirror one single tone: let the room be a little uneven
        var r = 2 * face * n - Vector3.UnitZ;
        r.Y += .34f * metal * MathF.Sin((s.At % Size * .9f + s.At / Size * .55f) * 15 / Size);
        float lamp = Maths.Smooth(.30f, .62f, r.Y) * (1 - Maths.Smooth(.80f, .98f, r.Y)) * Maths.Smooth(-.9f, -.1f, .4f - r.X),
            horizon = MathF.Exp(-Lh2(r.Y * 5 + .3f));
        var seen =
            new Vector3(.16f, .17f, .21f)
            + new Vector3(1.5f, 1.5f, 1.45f) * lamp * (1 + metal * .5f)
            + new Vector3(.95f, .52f, .28f) * horizon;
        float spec = MathF.Pow(MathF.Max(Vector3.Dot(n, _half), 0), 12 + 90 * gloss);
        c0 += seen * gloss * open * (.05f + .42f * edge + .10f * gloss);
        c0 += new Vector3(1, .97f, .92f) * spec * gloss * (.10f + .55f * gloss) * open;
        c0 += albedo * seen * metal * 1.75f * open;
        c0 += rim * edge * open * .75f * (.35f + .65f * MathF.Max(n.Y + .3f, 0));
        c0 += albedo * glow;
        c0 *= exposure * .94f;
        // a little more colour than nature gives, a gentle shoulder, then display values
        float grey = c0.X * .30f + c0.Y * .55f + c0.Z * .15f;
        c0 = Vector3.Max(Vector3.Lerp(new(grey), c0, 1.20f - .14f * metal), Vector3.Zero);
        c0 = new(Tone(c0.X), Tone(c0.Y), Tone(c0.Z));
        return c0;
        static float Tone(float v) => MathF.Pow(v < .6f ? v : .6f + .4f * (1 - MathF.Exp(-(v - .6f) / .4f)), 1 / 2.2f);
        static float Lh2(float v) => v * v;
    }
}
