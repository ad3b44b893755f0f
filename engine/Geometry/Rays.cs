using System.Runtime.CompilerServices;

namespace Korvanth.Engine.Geometry;

/// <summary>A thread-safe bounding volume hierarchy of triangles, for baking light.</summary>
public sealed class Rays
{
    /// <summary>A box around triangles, or around two other nodes.</summary>
    private struct Node
    {
        public Vector3 Low,
            High;

        /// <summary>The first triangle, or the first of two nodes.</summary>
        public int First;

        /// <summary>The number of triangles. 0 if the node contains others.</summary>
        public int Count;
    }

    private struct Triangle
    {
        public Vector3 Corner,
            Edge1,
            Edge2;
        public int Id;
    }

    /// <summary>Surfaces share a plane if the distances to them differ by less, in metres.</summary>
    private const float SamePlane = 1e-3f;

    /// <summary>Nodes with so few triangles are not divided.</summary>
    private const int Few = 4;

    /// <summary>Nodes with more triangles are always divided, even where that hardly saves anything.</summary>
    private const int Many = 16;

    /// <summary>The number of places where the division of a node is tried, along each axis.</summary>
    private const int Bins = 12;

    private readonly Triangle[] _triangles;
    private readonly Node[] _nodes;
    private int _used = 1;

    /// <param name="take">Selects triangles by their number. Null for all.</param>
    public Rays(List<Vertex> vertices, List<int> indices, Func<int, bool>? take = null)
    {
        var triangles = new List<Triangle>();
        for (int i = 0; i < indices.Count; i += 3)
            if (take == null || take(i / 3))
            {
                var corner = vertices[indices[i]].Position;
                triangles.Add(
                    new Triangle
                    {
                        Corner = corner,
                        Edge1 = vertices[indices[i + 1]].Position - corner,
                        Edge2 = vertices[indices[i + 2]].Position - corner,
                        Id = i / 3,
                    }
                );
            }
        if (triangles.Exists(t => !float.IsFinite((t.Corner + t.Edge1 + t.Edge2).LengthSquared())))
            throw new ArgumentException("A triangle is not finite, so every ray would miss.");
        _triangles = [.. triangles];
        _nodes = new Node[Math.Max(2, _triangles.Length * 2)];
        Divide(0, 0, _triangles.Length, Array.ConvertAll(_triangles, t => t.Corner + (t.Edge1 + t.Edge2) / 3));
    }

    /// <summary>Makes a node for a range of triangles, and those below it.</summary>
    /// <param name="middles">The middle of each triangle.</param>
    private void Divide(int node, int from, int to, Vector3[] middles)
    {
        var (all, inner) = (Bounds.None, Bounds.None);
        for (int i = from; i < to; i++)
        {
            all.Add(_triangles[i]);
            inner.Add(middles[i]);
        }
        _nodes[node] = new Node
        {
            Low = all.Low,
            High = all.High,
            First = from,
            Count = to - from,
        };
        if (to - from <= Few)
            return;
        var (axis, cut) = FindCut(from, to, middles, inner, (to - from) * all.Area);
        if (axis < 0 && to - from <= Many)
            return;
        var half = axis < 0 ? from : Sort(from, to, middles, axis, cut);
        if (half == from || half == to)
            half = (from + to) / 2;
        var first = _used;
        _used += 2;
        (_nodes[node].First, _nodes[node].Count) = (first, 0);
        Divide(first, from, half, middles);
        Divide(first + 1, half, to, middles);
    }

    /// <summary>Finds the division that is cheapest for rays, by the surface area heuristic. The axis is -1 if none is worth it.</summary>
    /// <param name="cheapest">The cost without a division.</param>
    private (int Axis, float Cut) FindCut(int from, int to, Vector3[] middles, in Bounds inner, float cheapest)
    {
        var found = (Axis: -1, Cut: 0f);
        var (bins, counts, above) = (new Bounds[Bins], new int[Bins], new Bounds[Bins]);
        for (int axis = 0; axis < 3; axis++)
        {
            var (low, width) = (inner.Low[axis], inner.High[axis] - inner.Low[axis]);
            if (width < 1e-5f)
                continue;
            Array.Fill(bins, Bounds.None);
            Array.Clear(counts);
            for (int i = from; i < to; i++)
            {
                var bin = Math.Min(Bins - 1, (int)((middles[i][axis] - low) / width * Bins));
                bins[bin].Add(_triangles[i]);
                counts[bin]++;
            }
            var rest = Bounds.None;
            for (int bin = Bins - 1; bin > 0; bin--)
            {
                rest.Add(bins[bin]);
                above[bin] = rest;
            }
            var (below, count) = (Bounds.None, 0);
            for (int cut = 1; cut < Bins; cut++)
            {
                below.Add(bins[cut - 1]);
                count += counts[cut - 1];
                if (count == 0 || count == to - from)
                    continue;
                var cost = count * below.Area + (to - from - count) * above[cut].Area;
                if (cost < cheapest)
                    (cheapest, found) = (cost, (axis, low + width * cut / Bins));
            }
        }
        return found;
    }

    /// <summary>Moves the triangles below the cut to the beginning. Returns the index of the first one above it.</summary>
    private int Sort(int from, int to, Vector3[] middles, int axis, float cut)
    {
        var first = from;
        for (int i = from; i < to; i++)
            if (middles[i][axis] < cut)
            {
                (_triangles[i], _triangles[first]) = (_triangles[first], _triangles[i]);
                (middles[i], middles[first]) = (middles[first], middles[i]);
                first++;
            }
        return first;
    }

    /// <summary>Returns where a ray enters a node, or the largest number if it misses.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Enter(in Node node, Vector3 origin, Vector3 inverse, float far)
    {
        var a = (node.Low - origin) * inverse;
        var b = (node.High - origin) * inverse;
        // Nothing here is NaN, so the single instructions of the processor are sufficient.
        var low = Vector3.MinNative(a, b);
        var high = Vector3.MaxNative(a, b);
        float enter = float.MaxNative(float.MaxNative(low.X, low.Y), float.MaxNative(low.Z, 0)),
            leave = float.MinNative(float.MinNative(high.X, high.Y), float.MinNative(high.Z, far));
        return enter <= leave ? enter : float.MaxValue;
    }

    /// <summary>
    /// Finds the nearest hit: the index of the triangle, the distance, the barycentric weights, and whether its back was hit. Returns -1
    /// for none.
    /// </summary>
    /// <param name="any">The first hit is sufficient, even if it is not the nearest.</param>
    [SkipLocalsInit]
    public int Hit(
        Vector3 origin,
        Vector3 direction,
        float far,
        out float distance,
        out float weight1,
        out float weight2,
        out bool back,
        bool any = false
    )
    {
        Span<(int Node, float Entry)> waiting = stackalloc (int, float)[64];
        int count = 0,
            found = -1;
        distance = far;
        weight1 = weight2 = 0;
        back = false;
        var inverse = new Vector3(
            1 / (MathF.Abs(direction.X) < 1e-8f ? 1e-8f : direction.X),
            1 / (MathF.Abs(direction.Y) < 1e-8f ? 1e-8f : direction.Y),
            1 / (MathF.Abs(direction.Z) < 1e-8f ? 1e-8f : direction.Z)
        );
        if (_triangles.Length == 0)
            return -1;
        int next = 0;
        while (true)
        {
            ref readonly var node = ref _nodes[next];
            if (node.Count > 0)
            {
                for (int i = node.First, end = node.First + node.Count; i < end; i++)
                {
                    ref readonly var triangle = ref _triangles[i];
                    var across = Vector3.Cross(direction, triangle.Edge2);
                    float slope = Vector3.Dot(triangle.Edge1, across);
                    if (MathF.Abs(slope) < 1e-12f)
                        continue;
                    float scale = 1 / slope;
                    var way = origin - triangle.Corner;
                    float first = Vector3.Dot(way, across) * scale;
                    if (first < 0 || first > 1)
                        continue;
                    var aside = Vector3.Cross(way, triangle.Edge1);
                    float second = Vector3.Dot(direction, aside) * scale;
                    if (second < 0 || first + second > 1)
                        continue;
                    float at = Vector3.Dot(triangle.Edge2, aside) * scale;
                    // If two surfaces share a plane, the one that faces the viewer is visible. Front faces are clockwise here.
                    bool isBack = slope > 0;
                    float nearest =
                        found < 0 || isBack == back ? distance
                        : isBack ? distance - SamePlane
                        : distance + SamePlane;
                    if (at <= 1e-5f || at >= nearest)
                        continue;
                    distance = at;
                    found = triangle.Id;
                    weight1 = first;
                    weight2 = second;
                    back = isBack;
                    if (any)
                        return found;
                }
            }
            else
            {
                // The nearer one of its two nodes comes first, and the other one has to wait.
                int first = node.First;
                float enterFirst = Enter(_nodes[first], origin, inverse, distance),
                    enterSecond = Enter(_nodes[first + 1], origin, inverse, distance);
                if (enterFirst > enterSecond)
                {
                    (enterFirst, enterSecond) = (enterSecond, enterFirst);
                    if (enterSecond < float.MaxValue)
                        waiting[count++] = (first, enterSecond);
                    if (enterFirst < float.MaxValue)
                    {
                        next = first + 1;
                        continue;
                    }
                }
                else
                {
                    if (enterSecond < float.MaxValue)
                        waiting[count++] = (first + 1, enterSecond);
                    if (enterFirst < float.MaxValue)
                    {
                        next = first;
                        continue;
                    }
                }
            }
            // Skips what is behind a hit that was found meanwhile.
            do
            {
                if (count == 0)
                    return found;
                count--;
            } while (waiting[count].Entry > distance + 2 * SamePlane);
            next = waiting[count].Node;
        }
    }

    public bool Blocked(Vector3 origin, Vector3 direction, float far) =>
        Hit(origin, direction, far, out _, out _, out _, out _, any: true) >= 0;

    private struct Bounds
    {
        public static readonly Bounds None = new() { Low = new(1e9f), High = new(-1e9f) };

        public Vector3 Low,
            High;

        /// <summary>Half of the surface.</summary>
        public readonly float Area
        {
            get
            {
                var size = High - Low;
                return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
            }
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Add(Vector3 point)
        {
            Low = Vector3.Min(Low, point);
            High = Vector3.Max(High, point);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Add(in Triangle triangle)
        {
            Add(triangle.Corner);
            Add(triangle.Corner + triangle.Edge1);
            Add(triangle.Corner + triangle.Edge2);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Add(in Bounds other)
        {
            Low = Vector3.Min(Low, other.Low);
            High = Vector3.Max(High, other.High);
        }
    }
}
