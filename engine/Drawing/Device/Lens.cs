namespace Korvanth.Engine.Drawing;

/// <summary>Matrices for a left-handed camera: x right, y up, z forward. Vectors are rows, depth is between -1 and 1.</summary>
internal static class Lens
{
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var f = 1 / MathF.Tan(fieldOfView * Maths.DegToRad / 2);
        return new()
        {
            M11 = f / aspect,
            M22 = f,
            M33 = (far + near) / (far - near),
            M34 = 1,
            M43 = -2 * far * near / (far - near),
        };
    }

    /// <summary>
    /// Scales all depths to the first tenth of their range, so that an object is drawn in front of everything without clearing the depth
    /// buffer.
    /// </summary>
    public static Matrix4x4 ToFront(Matrix4x4 projection)
    {
        const float share = 0.1f;
        projection.M33 = projection.M33 * share - (1 - share) * projection.M34;
        projection.M43 *= share;
        return projection;
    }

    public static Matrix4x4 Orthographic(float halfWidth, float halfHeight, float near, float far) =>
        new()
        {
            M11 = 1 / halfWidth,
            M22 = 1 / halfHeight,
            M33 = 2 / (far - near),
            M43 = -(far + near) / (far - near),
            M44 = 1,
        };

    public static Matrix4x4 LookAt(Vector3 eye, Vector3 target)
    {
        var ahead = target - eye;
        var up = MathF.Abs(ahead.Y) > 0.98f * ahead.Length() ? Vector3.UnitZ : Vector3.UnitY;
        return Matrix4x4.CreateLookAtLeftHanded(eye, target, up);
    }

    /// <summary>In the order left, right, bottom, top, near, far. The normals point inwards.</summary>
    public static void Planes(in Matrix4x4 m, Span<Plane> planes)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41),
            y = new(m.M12, m.M22, m.M32, m.M42),
            z = new(m.M13, m.M23, m.M33, m.M43),
            w = new(m.M14, m.M24, m.M34, m.M44);
        planes[0] = Plane.Normalize(new(w + x));
        planes[1] = Plane.Normalize(new(w - x));
        planes[2] = Plane.Normalize(new(w + y));
        planes[3] = Plane.Normalize(new(w - y));
        planes[4] = Plane.Normalize(new(w + z));
        planes[5] = Plane.Normalize(new(w - z));
    }
}
