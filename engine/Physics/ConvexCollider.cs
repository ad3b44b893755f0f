/*
 * Keeps one convex shape in world space: Place stores what the subclass builds in Shape, and Ray
 * and Gather read that copy.
 */
namespace Korvanth.Engine;

/// <summary>Base of colliders with a single convex shape.</summary>
public abstract class ConvexCollider : Collider
{
    private Convex _shape;

    private protected ConvexCollider() { }

    [Field]
    public Vector3 Center
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>
    /// Shows the state of the last Place, so call Refresh first if the object may have moved.
    /// </summary>
    internal ref readonly Convex InWorld => ref _shape;

    internal abstract Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale);

    internal sealed override Box Place(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        _shape = Shape(world, turn, scale);
        return _shape.Bounds;
    }

    internal sealed override bool Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal) =>
        _shape.Ray(from, direction, ref reach, ref normal);

    internal sealed override void Gather(in Box box, ref ConvexList into) => into.Add(_shape);
}
