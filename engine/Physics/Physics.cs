namespace Korvanth.Engine;

/// <summary>
/// Queries about the colliders in the scene. Changes of colliders take effect in the next query. A ray does not hit a shape that it starts
/// in, and only the front faces of meshes.
/// </summary>
public static class Physics
{
    private static readonly PerApp<List<Collider>> _found = new(() => []);
    private static readonly PerApp<PieceList> _pieces = new(() => new PieceList());

    private sealed class PieceList
    {
        public ConvexList List;
    }

    /// <param name="direction">Not necessarily normalised.</param>
    public static bool RayCast(
        Vector3 from,
        Vector3 direction,
        out RayHit hit,
        float length = 1e9f,
        int mask = Layers.DefaultMask,
        bool triggers = true
    )
    {
        hit = default;
        var way = Maths.Normalize(direction);
        if (way == Vector3.Zero)
            return false;
        var (reach, normal) = (length, Vector3.Zero);
        var collider = ColliderSpace.Current.Ray(from, way, ref reach, ref normal, mask, triggers);
        if (collider == null)
            return false;
        hit = new RayHit(from + way * reach, normal, reach, collider);
        return true;
    }

    public static bool LineCast(Vector3 a, Vector3 b, out RayHit hit, int mask = Layers.DefaultMask, bool triggers = true) =>
        RayCast(a, b - a, out hit, Vector3.Distance(a, b), mask, triggers);

    public static bool SphereCast(
        Vector3 from,
        float radius,
        Vector3 direction,
        out RayHit hit,
        float length,
        int mask,
        bool triggers = true
    )
    {
        hit = default;
        var way = Maths.Normalize(direction);
        if (way == Vector3.Zero)
            return false;
        length = MathF.Min(length, 1e5f);
        var rim = new Vector3(radius);
        var end = from + way * length;
        var swept = Box.Between(Vector3.Min(from, end) - rim, Vector3.Max(from, end) + rim);
        var found = _found.Value;
        found.Clear();
        ColliderSpace.Current.Find(swept, mask, triggers, found);
        ref var pieces = ref _pieces.Value.List;
        var inverse = BoxTree.Inverse(way);
        var reach = length;
        foreach (var collider in found)
        {
            var bounds = collider.Bounds;
            if (BoxTree.Entry(bounds.Min - rim, bounds.Max + rim, from, inverse, reach) == float.MaxValue)
                continue;
            pieces.Clear();
            collider.Gather(swept, ref pieces);
            foreach (ref readonly var piece in pieces.Items)
                if (
                    piece.Distance(from, from, out _, out _) > radius
                    && piece.Sweep(from, from, radius, way, 0, ref reach, out var normal, out var point)
                )
                    hit = new RayHit(point, normal, reach, collider);
        }
        found.Clear();
        return hit.Collider != null;
    }

    public static Collider[] OverlapBox(Vector3 center, Vector3 halfSize, int mask) =>
        Overlap(Convex.Block(center, Quaternion.Identity, halfSize), mask);

    public static Collider[] OverlapSphere(Vector3 center, float radius, int mask) => Overlap(Convex.Round(center, center, radius), mask);

    private static Collider[] Overlap(in Convex shape, int mask)
    {
        var found = new List<Collider>();
        var box = shape.Bounds;
        ColliderSpace.Current.Find(box, mask, true, found);
        ref var pieces = ref _pieces.Value.List;
        for (int i = found.Count - 1; i >= 0; i--)
            if (!Touches(found[i], shape, box, ref pieces))
                found.RemoveAt(i);
        return [.. found];
    }

    private static bool Touches(Collider collider, in Convex shape, in Box box, ref ConvexList pieces)
    {
        pieces.Clear();
        collider.Gather(box, ref pieces);
        foreach (ref readonly var piece in pieces.Items)
            if (piece.Meets(shape))
                return true;
        return false;
    }

    /// <summary>The index of a layer.</summary>
    public static int Layer(string name) => Layers.Number(name);

    public static int Mask(params ReadOnlySpan<string> names) => Layers.Mask(names);
}
