using System.Runtime.CompilerServices;

namespace Korvanth.Engine.Geometry;

/// <summary>A thread-safe bounding volume hierarchy of triangles, for baking light.</summary>
public sealed class Rays
{
    private struct Node
    {
        public Vector3 Lo,
            Hi;
        public int Left,
            Count;
    } // Count > 0: leaf starting at Left

    private struct T
    {
        public Vector3 A,
            E1,
            E2;
        public int Id;
    }

    /// <summary>Surfaces share a plane if the distances to them differ by less, in metres.</summary>
    private const float SamePlane = 1e-3f;

    private readonly T[] _tris;
    private readonly Node[] _nodes;
    private int _used = 1;

    public Rays(List<Vertex> v, List<int> ix, Func<int, bool>? take = null)
    {
        var l = new List<T>();
        for (int i = 0; i < ix.Count; i += 3)
            if (take == null || take(i / 3))
            {
                var a = v[ix[i]].Position;
                l.Add(
                    new T
                    {
                        A = a,
                        E1 = v[ix[i + 1]].Position - a,
                        E2 = v[ix[i + 2]].Position - a,
                        Id = i / 3,
                    }
                );
            }
        if (l.Find(t => !float.IsFinite((t.A + t.E1 + t.E2).LengthSquared())) is { E1: var bad } && !float.IsFinite(bad.X))
            throw new Exception("a triangle is not finite: every ray would miss");
        _tris = [.. l];
        _nodes = new Node[Math.Max(2, _tris.Length * 2)];
        var mid = _tris.Select(t => t.A + (t.E1 + t.E2) / 3).ToArray();
        Split(0, 0, _tris.Length, mid);
    }

    private void Split(int n, int from, int to, Vector3[] mid)
    {
        Vector3 lo = new(1e9f),
            hi = new(-1e9f),
            cl = lo,
            ch = hi;
        for (int i = from; i < to; i++)
        {
            ref var t = ref _tris[i];
            var b = t.A + t.E1;
            var c = t.A + t.E2;
            lo = Vector3.Min(lo, Vector3.Min(t.A, Vector3.Min(b, c)));
            hi = Vector3.Max(hi, Vector3.Max(t.A, Vector3.Max(b, c)));
            cl = Vector3.Min(cl, mid[i]);
            ch = Vector3.Max(ch, mid[i]);
        }
        _nodes[n] = new Node
        {
            Lo = lo,
            Hi = hi,
            Left = from,
            Count = to - from,
        };
        if (to - from <= 4)
            return;
        // Splits by the surface area heuristic with bins.
        int bestA = -1;
        float best = (to - from) * Area(hi - lo),
            cut = 0;
        const int B = 12;
        for (int a = 0; a < 3; a++)
        {
            float w = ch[a] - cl[a];
            if (w < 1e-5f)
                continue;
            var bl = new Vector3[B];
            var bh = new Vector3[B];
            var bc = new int[B];
            Array.Fill(bl, new(1e9f));
            Array.Fill(bh, new(-1e9f));
            for (int i = from; i < to; i++)
            {
                int k = Math.Min(B - 1, (int)((mid[i][a] - cl[a]) / w * B));
                ref var t = ref _tris[i];
                var q = t.A + t.E1;
                var r = t.A + t.E2;
                bl[k] = Vector3.Min(bl[k], Vector3.Min(t.A, Vector3.Min(q, r)));
                bh[k] = Vector3.Max(bh[k], Vector3.Max(t.A, Vector3.Max(q, r)));
                bc[k]++;
            }
            for (int s = 1; s < B; s++)
            {
                Vector3 l0 = new(1e9f),
                    h0 = new(-1e9f),
                    l1 = l0,
                    h1 = h0;
                int n0 = 0,
                    n1 = 0;
                for (int k = 0; k < B; k++)
                    if (bc[k] > 0)
                    {
                        if (k < s)
                        {
                            l0 = Vector3.Min(l0, bl[k]);
                            h0 = Vector3.Max(h0, bh[k]);
                            n0 += bc[k];
                        }
                        else
                        {
                            l1 = Vector3.Min(l1, bl[k]);
                            h1 = Vector3.Max(h1, bh[k]);
                            n1 += bc[k];
                        }
                    }
                if (n0 == 0 || n1 == 0)
                    continue;
                float cost = n0 * Area(h0 - l0) + n1 * Area(h1 - l1);
                if (cost < best)
                {
                    best = cost;
                    bestA = a;
                    cut = cl[a] + w * s / B;
                }
            }
        }
        if (bestA < 0)
        {
            if (to - from <= 16)
                return;
            bestA = 0;
            cut = float.NaN;
        }
        int m = from;
        if (float.IsNaN(cut))
            m = (from + to) / 2;
        else
            for (int i = from; i < to; i++)
                if (mid[i][bestA] < cut)
                {
                    (_tris[i], _tris[m]) = (_tris[m], _tris[i]);
                    (mid[i], mid[m]) = (mid[m], mid[i]);
                    m++;
                }
        if (m == from || m == to)
            m = (from + to) / 2;
        int left = _used;
        _used += 2;
        _nodes[n].Left = left;
        _nodes[n].Count = 0;
        Split(left, from, m, mid);
        Split(left + 1, m, to, mid);
        static float Area(Vector3 d) => d.X * d.Y + d.Y * d.Z + d.Z * d.X;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Enter(in Node n, Vector3 o, Vector3 inv, float far)
    {
        var a = (n.Lo - o) * inv;
        var b = (n.Hi - o) * inv;
        // Nothing here is NaN, so the single instructions of the processor are sufficient.
        var lo = Vector3.MinNative(a, b);
        var hi = Vector3.MaxNative(a, b);
        float t0 = float.MaxNative(float.MaxNative(lo.X, lo.Y), float.MaxNative(lo.Z, 0)),
            t1 = float.MinNative(float.MinNative(hi.X, hi.Y), float.MinNative(hi.Z, far));
        return t0 <= t1 ? t0 : float.MaxValue;
    }

    /// <summary>
    /// Finds the nearest hit: the index of the triangle, the distance, the barycentric weights, and whether its back was hit. Returns -1
    /// for none.
    /// </summary>
    [SkipLocalsInit]
    public int Hit(Vector3 o, Vector3 d, float far, out float dist, out float bu, out float bv, out bool back, bool any = false)
    {
        Span<(int Node, float Entry)> stack = stackalloc (int, float)[64];
        int sp = 0,
            best = -1;
        dist = far;
        bu = bv = 0;
        back = false;
        var inv = new Vector3(
            1 / (MathF.Abs(d.X) < 1e-8f ? 1e-8f : d.X),
            1 / (MathF.Abs(d.Y) < 1e-8f ? 1e-8f : d.Y),
            1 / (MathF.Abs(d.Z) < 1e-8f ? 1e-8f : d.Z)
        );
        if (_tris.Length == 0)
            return -1;
        int n = 0;
        while (true)
        {
            ref readonly var node = ref _nodes[n];
            if (node.Count > 0)
            {
                for (int i = node.Left, e = node.Left + node.Count; i < e; i++)
                {
                    ref readonly var t = ref _tris[i];
                    var p = Vector3.Cross(d, t.E2);
                    float det = Vector3.Dot(t.E1, p);
                    if (MathF.Abs(det) < 1e-12f)
                        continue;
                    float q = 1 / det;
                    var s = o - t.A;
                    float u = Vector3.Dot(s, p) * q;
                    if (u < 0 || u > 1)
                        continue;
                    var r = Vector3.Cross(s, t.E1);
                    float v = Vector3.Dot(d, r) * q;
                    if (v < 0 || u + v > 1)
                        continue;
                    float k = Vector3.Dot(t.E2, r) * q;
                    // If two surfaces share a plane, the one that faces the viewer is visible. Front faces are clockwise here.
                    bool behind = det > 0;
                    float nearest =
                        best < 0 || behind == back ? dist
                        : behind ? dist - SamePlane
                        : dist + SamePlane;
                    if (k <= 1e-5f || k >= nearest)
                        continue;
                    dist = k;
                    best = t.Id;
                    bu = u;
                    bv = v;
                    back = behind;
                    if (any)
                        return best;
                }
            }
            else
            {
                int l = node.Left;
                float a = Enter(_nodes[l], o, inv, dist),
                    b = Enter(_nodes[l + 1], o, inv, dist);
                if (a > b)
                {
                    (a, b) = (b, a);
                    if (b < float.MaxValue)
                        stack[sp++] = (l, b);
                    if (a < float.MaxValue)
                    {
                        n = l + 1;
                        continue;
                    }
                }
                else
                {
                    if (b < float.MaxValue)
                        stack[sp++] = (l + 1, b);
                    if (a < float.MaxValue)
                    {
                        n = l;
                        continue;
                    }
                }
            }
            // Skips what is behind a hit that was found meanwhile.
            do
            {
                if (sp == 0)
                    return best;
                sp--;
            } while (stack[sp].Entry > dist + 2 * SamePlane);
            n = stack[sp].Node;
        }
    }

    public bool Blocked(Vector3 o, Vector3 d, float far) => Hit(o, d, far, out _, out _, out _, out _, true) >= 0;
}
