namespace Korvanth.Engine;

public sealed class BoxCollider : ConvexCollider
{
    private Vector3 _center;
    private Vector3 _size = Vector3.One;

    [Field]
    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            Reshape();
        }
    }

    [Field]
    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            Reshape();
        }
    }

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale) =>
        Convex.Block(Vector3.Transform(_center, world), turn, _size * scale / 2);
}
