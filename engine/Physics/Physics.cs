/*
 * Answers ray, line and overlap queries through ColliderSpace.Current. A ray query turns the
 * returned collider and the shortened reach into a hit. An overlap query has two stages: a search
 * by bounding box, then a test of each candidate's convex pieces, which are gathered into one
 * reused list.
 */
namespace Korvanth.Engine;

/// <summary>
/// Queries about the colliders in the scene. Changes of colliders take effect in the next query. A ray does not hit a shape that it starts
/// in, and only the front faces of meshes.
/// </summary>
public static class Physics
{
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
        int mask = LayerTable.DefaultMask,
        bool triggers = true
    )
    {
        hit = default;
        var way = Maths.Normalize(direction);
        if (way == Vector3.Zero)
            return false;
        // The search shortens reach to the hit distance. This is a distance in world units because
        // way is normalised.
        var (reach, normal) = (length, Vector3.Zero);
        var collider = ColliderSpace.Current.Ray(from, way, ref reach, ref normal, mask, triggers);
        if (collider == null)
            return false;
        hit = new RayHit(from + way * reach, normal, reach, collider);
        return true;
    }

    /// <summary>
    /// RayCast normalises b − a, so the distance has to be passed as the length.
    /// </summary>
    public static bool LineCast(Vector3 a, Vector3 b, out RayHit hit, int mask = LayerTable.DefaultMask, bool triggers = true) =>
        RayCast(a, b - a, out hit, Vector3.Distance(a, b), mask, triggers);

    public static Collider[] OverlapBox(Vector3 center, Vector3 halfSize, int mask) =>
        Overlap(Convex.Block(center, Quaternion.Identity, halfSize), mask);

    /// <summary>
    /// A sphere is a round shape whose two end points coincide.
    /// </summary>
    public static Collider[] OverlapSphere(Vector3 center, float radius, int mask) => Overlap(Convex.Round(center, center, radius), mask);

    private static Collider[] Overlap(in Convex shape, int mask)
    {
        var found = new List<Collider>();
        var box = shape.Bounds;
        ColliderSpace.Current.Find(box, mask, true, found);
        ref var pieces = ref _pieces.Value.List;
        // Runs backwards, so that RemoveAt only shifts entries that are already tested.
        for (int i = found.Count - 1; i >= 0; i--)
            if (!Touches(found[i], shape, box, ref pieces))
                found.RemoveAt(i);
        return [.. found];
    }

    private static bool Touches(Collider collider, in Convex shape, in Box box, ref ConvexList pieces)
    {
        // Gather only adds, so pieces of the previous collider would otherwise count for this one.
        pieces.Clear();
        collider.Gather(box, ref pieces);
        foreach (ref readonly var piece in pieces.Items)
            if (piece.Meets(shape))
                return true;
        return false;
    }

    /// <summary>The index of a layer.</summary>
    public static int Layer(string name) => LayerTable.Number(name);

    public static int Mask(params ReadOnlySpan<string> names) => LayerTable.Mask(names);
}
