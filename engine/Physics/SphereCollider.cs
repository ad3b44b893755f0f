namespace Korvanth.Engine;

/// <summary>Stays round whatever its object's scale: the largest part counts.</summary>
public sealed class SphereCollider : ConvexCollider
{
    private Vector3 _center;
    private float _radius = 0.5f;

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
    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Reshape();
        }
    }

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        var center = Vector3.Transform(_center, world);
        return Convex.Round(center, center, _radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
    }
}
