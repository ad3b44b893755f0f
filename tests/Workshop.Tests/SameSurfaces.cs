/*
 * Builds the whole level as one Solid and searches it in stages that get slower and more exact.
 * Planes groups nearly coplanar triangles, Pairs keeps those with overlapping boxes and different
 * looks, Shared computes the common area, and IsSeen tests whether a player could see it. A
 * triangle is passed around as the index of its first corner in the Solid's Indices, so dividing
 * it by 3 gives its entry in TriangleMaterials. The level is built when the static Find is called,
 * but the search itself only runs while the result is enumerated.
 */
using Korvanth.Engine.Geometry;
using Korvanth.Workshop.Levels;

namespace Korvanth.Tests.Workshop;

/// <summary>Finds surfaces of a level that lie in the same place but look different. They flicker whenever a player moves.</summary>
internal sealed class SameSurfaces
{
    /// <summary>Surfaces with this distance from each other don't flicker, in metres.</summary>
    private const float Apart = 0.001f;

    /// <summary>The smallest area that players notice, in square metres.</summary>
    private const float Smallest = 0.01f;

    /// <summary>In metres.</summary>
    private const float Sight = 25;

    private readonly Solid _solid;
    private readonly Rays _rays;
    private readonly Vector3[] _eyes;

    private SameSurfaces(Level level, Vector3[] places)
    {
        _solid = level.Build();
        _rays = new Rays(_solid.Vertices, _solid.Indices);
        // Raises each standing place by 1.6 m to the height of the eyes.
        _eyes = [.. places.Select(place => place + new Vector3(0, 1.6f, 0))];
    }

    /// <param name="places">Where players stand. What they can't see from there doesn't matter.</param>
    public static IEnumerable<string> Find(Level level, Vector3[] places) => new SameSurfaces(level, places).Find();

    private IEnumerable<string> Find()
    {
        // Holds reported places rounded to whole metres. A pair can turn up in two overlapping
        // planes, and a large surface consists of many triangles, so without this the same spot
        // would be listed repeatedly.
        var told = new HashSet<Vector3>();
        foreach (var plane in Planes())
        foreach (var (first, second) in Pairs(plane))
        {
            var (at, area) = Shared(first, second);
            if (area > Smallest && told.Add(Vector3.Round(at)) && IsSeen(at, Outward(first)))
                yield return $"{_solid.TriangleMaterials[first / 3]} and {_solid.TriangleMaterials[second / 3]} at {at:0.0}, {area:0.00} m²";
        }
    }

    /// <summary>Triangles in the same plane. Each plane overlaps its neighbours, so that no pair is missed.</summary>
    private IEnumerable<List<int>> Planes()
    {
        var planes = new Dictionary<(Vector3, float), List<int>>();
        for (var i = 0; i < _solid.Indices.Count; i += 3)
        {
            // The length of the cross product is twice the area, so this drops triangles below
            // 0.005 m². They could not share more than Smallest with another one, and those
            // without any area have no usable normal.
            var (a, b, c) = Corners(i);
            // Letters and stains have their own order.
            if (Vector3.Cross(b - a, c - a).Length() < Smallest || _solid.TriangleMaterials[i / 3] == Mat.Sign)
                continue;
            var n = Normal(i);
            // The distance of the plane from the origin, counted in layers of 2 mm.
            var layer = Vector3.Dot(n, a) / Apart / 2;
            // Two sets of layers, shifted by half a layer. Triangles at 3.1 mm and 4.1 mm have
            // layers 1.55 and 2.05: they get the keys 1 and 2.5, and 2 and 2.5, so they meet in
            // 2.5. With one set alone, neighbours on both sides of a border would be missed.
            foreach (var near in new[] { MathF.Floor(layer), MathF.Floor(layer + 0.5f) + 0.5f })
            {
                var plane = (Vector3.Round(n * 100), near);
                if (!planes.TryGetValue(plane, out var triangles))
                    planes[plane] = triangles = [];
                triangles.Add(i);
            }
        }
        return planes.Values;
    }

    /// <summary>Triangles of different colours whose boxes overlap.</summary>
    private IEnumerable<(int, int)> Pairs(List<int> triangles)
    {
        // Sorting by the sum of the lowest X and Z lets the inner loop stop early. Once a box
        // starts at or beyond the sum of the current box's highest X and Z, it can't reach into it
        // in both directions, and neither can the later ones.
        var boxes = triangles
            .Select(i =>
            {
                var (a, b, c) = Corners(i);
                return (i, Low: Vector3.Min(a, Vector3.Min(b, c)), High: Vector3.Max(a, Vector3.Max(b, c)));
            })
            .OrderBy(box => box.Low.X + box.Low.Z)
            .ToArray();
        for (var i = 0; i < boxes.Length; i++)
        for (var k = i + 1; k < boxes.Length && boxes[k].Low.X + boxes[k].Low.Z < boxes[i].High.X + boxes[i].High.Z; k++)
        {
            // Negative on an axis where the boxes are apart. Boxes of flat surfaces have no
            // thickness, so a gap below 1 mm still counts as overlap.
            var overlap = Vector3.Min(boxes[i].High, boxes[k].High) - Vector3.Max(boxes[i].Low, boxes[k].Low);
            if (MathF.Min(overlap.X, MathF.Min(overlap.Y, overlap.Z)) > -Apart && LookDifferent(boxes[i].i, boxes[k].i))
                yield return (boxes[i].i, boxes[k].i);
        }
    }

    /// <summary>
    /// The tint is compared at the first corner of each triangle, which stands for the whole
    /// triangle.
    /// </summary>
    private bool LookDifferent(int first, int second) =>
        _solid.TriangleMaterials[first / 3] != _solid.TriangleMaterials[second / 3]
        || Vector3.Distance(_solid.Vertices[_solid.Indices[first]].Tint, _solid.Vertices[_solid.Indices[second]].Tint) > 0.05f;

    /// <summary>The middle and the area of what two triangles in one plane have in common.</summary>
    private (Vector3 At, float Area) Shared(int first, int second)
    {
        // Clips the first triangle by the three sides of the second. Both must have their corners
        // in the same turning direction, which holds within a plane because its key contains the
        // normal.
        var n = Normal(first);
        var (a, b, c) = Corners(first);
        var (d, e, f) = Corners(second);
        List<Vector3> shape = [a, b, c];
        foreach (var (from, to) in new[] { (d, e), (e, f), (f, d) })
        {
            // Points into the second triangle, so a positive dot product means that a point is on
            // the inner side.
            var inward = Vector3.Cross(n, to - from);
            var rest = new List<Vector3>();
            for (var i = 0; i < shape.Count; i++)
            {
                var (p, q) = (shape[i], shape[(i + 1) % shape.Count]);
                var (x, y) = (Vector3.Dot(inward, p - from), Vector3.Dot(inward, q - from));
                if (x >= 0)
                    rest.Add(p);
                // The side p to q crosses the border, so the crossing point becomes a new corner.
                // With x = 3 and y = -1 it lies 3/4 of the way to q.
                if (x >= 0 != y >= 0)
                    rest.Add(Vector3.Lerp(p, q, x / (x - y)));
            }
            shape = rest;
        }
        // Nothing in common, or just a point or a line. The area of 0 makes Find skip the pair.
        if (shape.Count < 3)
            return default;
        var area = 0f;
        // Splits the convex shape into triangles that all start at its first corner and adds up
        // their areas.
        for (var i = 1; i + 1 < shape.Count; i++)
            area += Vector3.Cross(shape[i] - shape[0], shape[i + 1] - shape[0]).Length() / 2;
        return (shape.Aggregate((sum, p) => sum + p) / shape.Count, area);
    }

    private bool IsSeen(Vector3 at, Vector3 outward) =>
        _eyes.Any(eye =>
        {
            var (way, distance) = (Vector3.Normalize(eye - at), Vector3.Distance(eye, at));
            // The surface must face the eye by at least about 3 degrees. The ray starts 1 cm in
            // front of the surface so that it doesn't hit the surface itself, and stops short of
            // the eye.
            return distance < Sight && Vector3.Dot(way, outward) > 0.05f && !_rays.Blocked(at + outward * 0.01f, way, distance - 0.1f);
        });

    private (Vector3 A, Vector3 B, Vector3 C) Corners(int i) => (Corner(i), Corner(i + 1), Corner(i + 2));

    private Vector3 Corner(int i) => _solid.Vertices[_solid.Indices[i]].Position;

    /// <summary>Its direction follows the order of the corners.</summary>
    private Vector3 Normal(int i)
    {
        var (a, b, c) = Corners(i);
        return Vector3.Normalize(Vector3.Cross(b - a, c - a));
    }

    /// <summary>
    /// The order of the corners may give a normal that points into the wall; the normal stored at
    /// the first vertex decides which side is the front.
    /// </summary>
    private Vector3 Outward(int i) => Vector3.Dot(Normal(i), _solid.Vertices[_solid.Indices[i]].Normal) < 0 ? -Normal(i) : Normal(i);
}
