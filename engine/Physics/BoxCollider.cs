/*
 * Builds a world-space block from the local centre and size; Convex.Block takes half extents, so
 * Size is halved.
 */
namespace Korvanth.Engine;

public sealed class BoxCollider : ConvexCollider
{
    [Field]
    public Vector3 Size
    {
        get;
        set => Reshape(ref field, value);
    } = Vector3.One;

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale) =>
        Convex.Block(Vector3.Transform(Center, world), turn, Size * scale / 2);
}
