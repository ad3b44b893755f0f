using Jitter2.Collision.Shapes;

namespace Korvanth.Engine;

/// <summary>The triangles of a mesh in local space, with a tree for fast searches.</summary>
internal sealed class Facets
{
    private readonly Convex[] _facets;
    private readonly BoxTree _tree = new();
    private readonly Vector3 _scale;

    public Facets(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles, Vector3 scale)
    {
        _scale = scale;
        Corners = new Vector3[triangles.Length];
        for (int i = 0; i < triangles.Length; i++)
            Corners[i] = vertices[triangles[i]] * scale;
        // A negative scale would turn the mesh inside out.
        if (scale.X * scale.Y * scale.Z < 0)
            for (int i = 0; i < Corners.Length; i += 3)
                (Corners[i], Corners[i + 1]) = (Corners[i + 1], Corners[i]);
        _facets = new Convex[Corners.Length / 3];
        var boxes = new Box[_facets.Length];
        for (int i = 0; i < _facets.Length; i++)
        {
            _facets[i] = Convex.Facet(Corners[i * 3], Corners[i * 3 + 1], Corners[i * 3 + 2]);
            boxes[i] = _facets[i].Bounds;
            Bounds = i == 0 ? boxes[0] : Bounds.Including(boxes[i]);
        }
        _tree.Build(boxes, new int[boxes.Length]);
    }

    /// <summary>Three for each triangle.</summary>
    public Vector3[] Corners { get; }

    public Box Bounds { get; }

    /// <summary>The scale of what turns is never quite the same, and a new shape is expensive.</summary>
    public bool Fits(Vector3 scale) => Vector3.DistanceSquared(scale, _scale) <= 1e-8f * _scale.LengthSquared();

    /// <summary>The convex hull for the simulation. Copies of it are much faster than new ones, because its mass is known.</summary>
    public PointCloudShape Hull => _hull ??= new(Corners.Distinct().Select(Solids.J));

    private PointCloudShape? _hull;

    public bool Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal)
    {
        var eye = new RayEye(_facets, from, direction) { Normal = normal };
        _tree.OnRay(from, direction, 0, ref reach, ref eye);
        normal = eye.Normal;
        return eye.HasHit;
    }

    public void Gather(in Box box, Vector3 position, Quaternion turn, ref ConvexList into)
    {
        var eye = new BoxEye(this, position, turn, into);
        _tree.InBox(box, ref eye);
        into = eye.Found;
    }

    private struct RayEye(Convex[] facets, Vector3 from, Vector3 direction) : BoxTree.IOnRay
    {
        public Vector3 Normal;
        public bool HasHit;

        public void See(int thing, ref float reach) => HasHit |= facets[thing].Ray(from, direction, ref reach, ref Normal);
    }

    private struct BoxEye(Facets of, Vector3 position, Quaternion turn, ConvexList found) : BoxTree.IInBox
    {
        public ConvexList Found = found;

        public void See(int thing)
        {
            var c = of.Corners.AsSpan(thing * 3, 3);
            Found.Add(Convex.Facet(Place(c[0]), Place(c[1]), Place(c[2])));
        }

        private readonly Vector3 Place(Vector3 p) => Vector3.Transform(p, turn) + position;
    }
}

/// <summary>A reusable list, which avoids allocations in every frame.</summary>
internal struct ConvexList
{
    private Convex[]? _items;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<Convex> Items => _items.AsSpan(0, Count);

    public void Clear() => Count = 0;

    public void Add(in Convex item)
    {
        if (_items == null || Count == _items.Length)
            Array.Resize(ref _items, Math.Max(16, Count * 2));
        _items[Count++] = item;
    }
}
