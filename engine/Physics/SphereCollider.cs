namespace Korvanth.Engine;

/// <summary>Always a sphere. The largest component of the scale is used.</summary>
public sealed class SphereCollider : ConvexCollider
{
    [Field]
    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        var center = Vector3.Transform(Center, world);
        return Convex.Round(center, center, Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
    }
}
