namespace Korvanth.Engine;

/// <summary>
/// A collider with the shape of a mesh. Only its front faces are hit. On a moving body it must be <see cref="Convex"/>, which fills all
/// hollows.
/// </summary>
public sealed class MeshCollider : Collider
{
    private Mesh? _mesh;
    private Vector3 _position;
    private Quaternion _turn;

    [Field]
    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            Facets = null;
            Reshape();
        }
    }

    [Field]
    public bool Convex
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>Null without a mesh.</summary>
    internal Facets? Facets { get; private set; }

    internal override Box Place(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        (_position, _turn) = (world.Translation, turn);
        if (_mesh != null && Facets?.Fits(scale) != true)
            Facets = _mesh.FacetsAt(scale);
        return Facets == null ? new Box(_position, Vector3.Zero) : Around(Facets.Bounds, _position, turn);
    }

    internal override bool Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal)
    {
        var back = Quaternion.Conjugate(_turn);
        if (Facets?.Ray(Vector3.Transform(from - _position, back), Vector3.Transform(direction, back), ref reach, ref normal) != true)
            return false;
        normal = Vector3.Transform(normal, _turn);
        return true;
    }

    internal override void Gather(in Box box, ref ConvexList into) =>
        Facets?.Gather(
            Around(new Box(box.Center - _position, box.Size), Vector3.Zero, Quaternion.Conjugate(_turn)),
            _position,
            _turn,
            ref into
        );

    /// <summary>The axis-aligned bounding box of a rotated and moved box.</summary>
    private static Box Around(in Box box, Vector3 move, Quaternion turn)
    {
        var size =
            Vector3.Abs(Vector3.Transform(Vector3.UnitX, turn)) * box.Size.X
            + Vector3.Abs(Vector3.Transform(Vector3.UnitY, turn)) * box.Size.Y
            + Vector3.Abs(Vector3.Transform(Vector3.UnitZ, turn)) * box.Size.Z;
        return new Box(Vector3.Transform(box.Center, turn) + move, size);
    }
}
