namespace Korvanth.Engine.Geometry;

/// <summary>Creates transforms. Vectors are rows, so the inner transform is on the left: <c>Place.At(0, 1, 0) * house</c>.</summary>
public static class Place
{
    /// <summary>A position with a rotation around y: 0 looks along +z, 90 along +x.</summary>
    public static Matrix4x4 At(float x, float y, float z, float yaw = 0, float pitch = 0, float roll = 0) =>
        Matrix4x4.CreateRotationZ(roll * Maths.DegToRad)
        * Matrix4x4.CreateRotationX(pitch * Maths.DegToRad)
        * Matrix4x4.CreateRotationY(yaw * Maths.DegToRad)
        * Matrix4x4.CreateTranslation(x, y, z);

    /// <summary>With these axes.</summary>
    public static Matrix4x4 Of(Vector3 right, Vector3 up, Vector3 forward, Vector3 at) =>
        new(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, at.X, at.Y, at.Z, 1);

    public static Vector3 Point(this Vector3 v, in Matrix4x4 place) => Vector3.Transform(v, place);

    public static Vector3 Direction(this Vector3 v, in Matrix4x4 place) => Vector3.TransformNormal(v, place);

    /// <summary>Normalises a vector. A zero vector becomes the upwards direction.</summary>
    public static Vector3 Unit(this Vector3 v) => v.LengthSquared() < 1e-12f ? Vector3.UnitY : Vector3.Normalize(v);
}
