/*
 * Builds a world-space capsule as two end points and a radius, from settings along one local axis.
 */
namespace Korvanth.Engine;

public enum CapsuleAxis
{
    X,
    Y,
    Z,
}

public sealed class CapsuleCollider : ConvexCollider
{
    [Field]
    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    /// <summary>Includes both round ends. If it is less than the diameter, the capsule is a sphere.</summary>
    [Field]
    public float Height
    {
        get;
        set => Reshape(ref field, value);
    } = 2;

    [Field]
    public CapsuleAxis Axis
    {
        get;
        set => Reshape(ref field, value);
    } = CapsuleAxis.Y;

    internal override Convex Shape(in Matrix4x4 world, Quaternion turn, Vector3 scale)
    {
        var along = Vector3.Zero;
        along[(int)Axis] = 1;
        var across = scale * (Vector3.One - along);
        // The scale along the axis is zero in across, so stretching the length does not thicken
        // the capsule.
        var radius = Radius * MathF.Max(across.X, MathF.Max(across.Y, across.Z));
        // Height 2 and radius 0.5 give 0.5 at scale 1; height 0.8 gives −0.1, which becomes 0.
        var half = MathF.Max(0, Height * scale[(int)Axis] / 2 - radius) * Vector3.Transform(along, turn);
        var center = Vector3.Transform(Center, world);
        return Convex.Round(center - half, center + half, radius);
    }
}
