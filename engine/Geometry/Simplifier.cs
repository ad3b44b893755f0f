/*
 * Merges neighbouring positions of a solid, cheapest first, until few enough triangles are left.
 * Reduce builds the working state, Measure collects the error planes and plans a merge for each
 * edge, and Run carries out the plans that are still valid. Draw performs a merge by redirecting
 * indices to existing vertices, then plans the surrounding edges again. Triangle numbers stay
 * fixed throughout, since removed triangles are only marked until the final Drop.
 */
using System.Runtime.InteropServices;

namespace Korvanth.Engine.Geometry;

/// <summary>
/// Reduces the triangles of a solid where it is least visible: vertices are merged with neighbours, starting in the flattest places. The
/// remaining vertices keep their colour, light and bones.
/// </summary>
public sealed class Simplifier
{
    /// <summary>The additional cost of merging vertices with different colours, light or bones, as a share of their distance.</summary>
    private const float LooksWeigh = 0.4f,
        BonesWeigh = 0.8f;

    /// <summary>The largest rotation of a triangle, as a cosine.</summary>
    private const float MostTurn = 0.3f;

    /// <summary>The version of a merged position.</summary>
    private const int Merged = -1 << 28;

    private readonly Solid _solid;
    /// <summary>
    /// Maps a vertex to its position and stays fixed. Triangles move because their indices are
    /// changed.
    /// </summary>
    private readonly int[] _placeOf;
    private readonly List<Vector3> _places = [];
    /// <summary>
    /// The remaining triangles at each position. Each of them is listed exactly once at each of its
    /// three corners, which Draw relies on when it counts.
    /// </summary>
    private readonly List<int>[] _around;
    /// <summary>
    /// The planes that each position should stay close to, including those inherited from positions
    /// merged into it.
    /// </summary>
    private readonly Quadric[] _errors;

    /// <summary>Increases with every change around a position, which invalidates earlier plans.</summary>
    private readonly int[] _version;
    private readonly bool[] _isGone;
    private readonly List<(int Corner, int Vertex)> _redrawn = [];
    private readonly HashSet<int> _near = [];
    private readonly PriorityQueue<(int From, int To, int Version), float> _plans = new();

    private Simplifier(Solid solid)
    {
        _solid = solid;
        // This has to come first, because it fills the list of positions whose length sizes the
        // arrays below.
        _placeOf = Weld();
        _around = [.. _places.Select(_ => new List<int>(6))];
        _errors = new Quadric[_places.Count];
        _version = new int[_places.Count];
        _isGone = new bool[solid.TriangleMaterials.Count];
    }

    /// <summary>Reduces the solid to this number of triangles, or as far as its shape allows.</summary>
    public static void Reduce(Solid solid, int triangles)
    {
        if (solid.TriangleMaterials.Count <= triangles)
            return;
        var work = new Simplifier(solid);
        work.Measure();
        work.Run(triangles);
        solid.Drop(t => work._isGone[t]);
    }

    /// <summary>Faces have separate vertices at the same position. Finds the common position of each vertex.</summary>
    private int[] Weld()
    {
        var numbers = new Dictionary<(int, int, int), int>();
        var placeOf = new int[_solid.Vertices.Count];
        for (var i = 0; i < placeOf.Length; i++)
        {
            var p = _solid.Vertices[i].Position;
            var fine = p * 20000;
            // Rounding joins positions that differ only by tiny errors. The first vertex found
            // sets the common position.
            var key = ((int)MathF.Round(fine.X), (int)MathF.Round(fine.Y), (int)MathF.Round(fine.Z));
            if (!numbers.TryGetValue(key, out placeOf[i]))
            {
                numbers[key] = placeOf[i] = _places.Count;
                _places.Add(p);
            }
        }
        return placeOf;
    }

    private void Measure()
    {
        var edges = new Dictionary<(int, int), int>();
        for (var t = 0; t < _isGone.Length; t++)
        {
            var across = Across(t);
            // Triangles with two corners at one position have no surface. They count as gone from
            // the start.
            _isGone[t] = Place(t, 0) == Place(t, 1) || Place(t, 1) == Place(t, 2) || Place(t, 2) == Place(t, 0);
            for (var k = 0; k < 3 && !_isGone[t]; k++)
            {
                var (a, b) = Edge(t, k);
                _around[a].Add(t);
                // The length of the cross product is twice the area, so large triangles resist
                // changes more than small ones.
                _errors[a].Add(_places[a], across.Unit(), across.Length());
                CollectionsMarshal.GetValueRefOrAddDefault(edges, Sorted(a, b), out _)++;
            }
        }
        for (var t = 0; t < _isGone.Length; t++)
        for (var k = 0; k < 3; k++)
        {
            var (a, b) = Edge(t, k);
            // The first check also protects the lookup, since edges of removed triangles may be
            // missing from the dictionary.
            if (_isGone[t] || edges[Sorted(a, b)] != 1)
                continue;
            // Keeps the border of an open surface.
            var along = _places[b] - _places[a];
            // This plane stands upright on the triangle along its edge. Sliding along the border
            // costs nothing, but leaving it does.
            var outwards = Vector3.Cross(along, Across(t)).Unit();
            _errors[a].Add(_places[a], outwards, along.LengthSquared());
            _errors[b].Add(_places[a], outwards, along.LengthSquared());
        }
        // Costs depend on the planes of both ends, so planning waits until all of them are
        // collected.
        foreach (var (a, b) in edges.Keys)
            Plan(a, b);

        static (int, int) Sorted(int a, int b) => a < b ? (a, b) : (b, a);
    }

    private (int A, int B) Edge(int triangle, int corner) => (Place(triangle, corner), Place(triangle, (corner + 1) % 3));

    private int Place(int triangle, int corner) => _placeOf[_solid.Indices[triangle * 3 + corner]];

    private Vector3 Across(int triangle)
    {
        var a = _places[Place(triangle, 0)];
        return Vector3.Cross(_places[Place(triangle, 1)] - a, _places[Place(triangle, 2)] - a);
    }

    /// <summary>The vertex of a triangle at a position. -1 if it does not touch it.</summary>
    private int CornerAt(int triangle, int place)
    {
        // The result is an index into the solid's index list, so callers can write to it or take
        // it modulo 3 for the corner number.
        for (var k = 0; k < 3; k++)
            if (Place(triangle, k) == place)
                return triangle * 3 + k;
        return -1;
    }

    /// <summary>Selects the better of both directions.</summary>
    private void Plan(int a, int b)
    {
        var (there, back) = (Cost(a, b), Cost(b, a));
        // Versions only rise until a position is merged, so an equal sum later means that neither
        // end has changed.
        var version = _version[a] + _version[b];
        if (there < back)
            _plans.Enqueue((a, b, version), there);
        else
            _plans.Enqueue((b, a, version), back);
    }

    private float Cost(int from, int to)
    {
        var apart = 0f;
        // Only triangles on the shared edge show both ends side by side. The most different pair
        // decides, so a colour seam on one side is enough to raise the cost.
        foreach (var t in _around[from])
            if (CornerAt(t, to) is >= 0 and var corner)
                apart = MathF.Max(apart, Apart(Vertex(CornerAt(t, from)), Vertex(corner)));
        var errors = _errors[from];
        // The last term has the same unit as the plane errors, a weighted squared distance. A
        // difference of 0.5 over a distance of 0.1 with weight 2 adds 0.25 * 0.01 * 2 = 0.005.
        return errors.At(_places[to])
            + _errors[to].At(_places[to])
            + apart * apart * Vector3.DistanceSquared(_places[from], _places[to]) * errors.Weight;
    }

    private Vertex Vertex(int corner) => _solid.Vertices[_solid.Indices[corner]];

    /// <summary>
    /// The square root makes differences between dark colours count for more than equal ones
    /// between bright colours.
    /// </summary>
    private static float Apart(in Vertex a, in Vertex b) =>
        ((Vector3.SquareRoot(a.Tint) - Vector3.SquareRoot(b.Tint)).Length() + MathF.Abs(a.Light.X - b.Light.X)) * LooksWeigh
        + BonesApart(a, b) * BonesWeigh;

    private static float BonesApart(in Vertex a, in Vertex b)
    {
        // A bone that is named twice is counted once. If a has a quarter of its weight on a second
        // bone and b has none there, the result is (0.25 + 0.25) / 2 = 0.25.
        return (Off(a.Bone0, a, b) + (a.Bone1 == a.Bone0 ? 0 : Off(a.Bone1, a, b))) / 2;

        static float Off(byte bone, in Vertex a, in Vertex b) => MathF.Abs(Share(a, bone) - Share(b, bone));
        static float Share(in Vertex v, byte bone) => (v.Bone0 == bone ? 1 - v.Weight1 : 0) + (v.Bone1 == bone ? v.Weight1 : 0);
    }

    private void Run(int triangles)
    {
        // Outdated plans are skipped here instead of being searched for in the queue. A plan
        // rejected by Folds is lost until a merge at one of its ends plans that edge again. The
        // last merge may remove several triangles and go below the target.
        for (var left = _isGone.Count(gone => !gone); left > triangles && _plans.TryDequeue(out var plan, out _); )
            if (_version[plan.From] + _version[plan.To] == plan.Version && !Folds(plan.From, plan.To))
                left -= Draw(plan.From, plan.To);
    }

    /// <summary>
    /// Tests the current shape, because neighbours may have moved since the plan was made without
    /// changing the versions of its two ends.
    /// </summary>
    private bool Folds(int from, int to)
    {
        foreach (var t in _around[from])
        {
            // Triangles that touch both ends disappear in the merge, so their rotation does not
            // matter.
            if (CornerAt(t, to) >= 0)
                continue;
            var before = Across(t);
            var at = CornerAt(t, from) % 3;
            Vector3 next = _places[Place(t, (at + 1) % 3)],
                last = _places[Place(t, (at + 2) % 3)];
            var after = Vector3.Cross(next - _places[to], last - _places[to]);
            // Multiplying by the lengths avoids a division. Turns of more than about 73 degrees
            // are refused.
            if (Vector3.Dot(before, after) < MostTurn * before.Length() * after.Length())
                return true;
        }
        return false;
    }

    /// <returns>Returns the number of removed triangles.</returns>
    private int Draw(int from, int to)
    {
        // Replacement vertices are chosen before the lists are joined, because MostAlike expects
        // every triangle in its list to touch the target.
        foreach (var t in _around[from])
            if (CornerAt(t, to) < 0)
                _redrawn.Add((CornerAt(t, from), MostAlike(Vertex(CornerAt(t, from)), to)));
            else
                _isGone[t] = true;
        foreach (var (corner, vertex) in _redrawn)
            _solid.Indices[corner] = vertex;
        _redrawn.Clear();

        _around[to].AddRange(_around[from]);
        _around[from].Clear();
        _errors[to].Add(_errors[from]);
        // The large negative number makes every earlier plan with this position fail the
        // comparison in Run.
        _version[from] = Merged;
        _version[to]++;
        // Removed triangles must also leave the list of their third corner. The list of the target
        // is not changed here, since it is being enumerated.
        foreach (var t in _around[to])
            for (var k = 0; k < 3 && _isGone[t]; k++)
                if (Place(t, k) != to)
                    _around[Place(t, k)].Remove(t);
        // A removed triangle touched both ends, so it appears twice in the joined list. Two
        // removed triangles make 4 entries, and 4 / 2 = 2.
        var gone = _around[to].RemoveAll(t => _isGone[t]) / 2;
        _near.Clear();
        // Replanning comes last, since the costs need the joined planes, lists and new version.
        // The set prevents planning a neighbour twice, as it usually shares two triangles with the
        // target.
        foreach (var t in _around[to])
            for (var k = 0; k < 3; k++)
                if (Place(t, k) != to && _near.Add(Place(t, k)))
                    Plan(Place(t, k), to);
        return gone;
    }

    /// <summary>Finds the vertex at a position that is most similar to one from elsewhere.</summary>
    private int MostAlike(in Vertex vertex, int place)
    {
        var (best, least) = (-1, float.MaxValue);
        foreach (var t in _around[place])
        {
            var there = _solid.Indices[CornerAt(t, place)];
            var other = _solid.Vertices[there];
            // Equal normals add nothing and opposite ones add 2, so a corner prefers a vertex on
            // the same side of a sharp edge.
            var unlike = 1 - Vector3.Dot(vertex.Normal, other.Normal) + Apart(vertex, other);
            if (unlike < least)
                (best, least) = (there, unlike);
        }
        return best;
    }

    /// <summary>The sum of the squared distances to several planes.</summary>
    private struct Quadric
    {
        private double _xx,
            _xy,
            _xz,
            _yy,
            _yz,
            _zz,
            _x,
            _y,
            _z,
            _one;

        public float Weight { get; private set; }

        /// <summary>
        /// Expands weight * (normal · p + d)² into sums that do not depend on p, so any number of
        /// planes takes the same space. The normal must have length 1 for true distances.
        /// </summary>
        public void Add(Vector3 on, Vector3 normal, float weight)
        {
            double x = normal.X,
                y = normal.Y,
                z = normal.Z,
                d = -Vector3.Dot(on, normal);
            _xx += weight * x * x;
            _xy += weight * x * y;
            _xz += weight * x * z;
            _yy += weight * y * y;
            _yz += weight * y * z;
            _zz += weight * z * z;
            _x += weight * x * d;
            _y += weight * y * d;
            _z += weight * z * d;
            _one += weight * d * d;
            Weight += weight;
        }

        public void Add(in Quadric other)
        {
            _xx += other._xx;
            _xy += other._xy;
            _xz += other._xz;
            _yy += other._yy;
            _yz += other._yz;
            _zz += other._zz;
            _x += other._x;
            _y += other._y;
            _z += other._z;
            _one += other._one;
            Weight += other.Weight;
        }

        public readonly float At(Vector3 p)
        {
            double x = p.X,
                y = p.Y,
                z = p.Z;
            // For the plane y = 2 with weight 3, _yy is 3, _y is -6 and _one is 12. At y = 5 this
            // gives 75 - 60 + 12 = 27, which is 3 * 3².
            var sum =
                x * x * _xx + y * y * _yy + z * z * _zz + 2 * (x * y * _xy + x * z * _xz + y * z * _yz + x * _x + y * _y + z * _z) + _one;
            // Rounding can push the sum slightly below zero for a point on all planes.
            return (float)Math.Max(0, sum);
        }
    }
}
