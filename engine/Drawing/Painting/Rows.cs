namespace Korvanth.Engine.Drawing;

/// <summary>Converts matrices to the three rows that shaders expect.</summary>
internal static class Rows
{
    public static void Write(in Matrix4x4 m, Span<Vector4> rows)
    {
        rows[0] = new(m.M11, m.M21, m.M31, m.M41);
        rows[1] = new(m.M12, m.M22, m.M32, m.M42);
        rows[2] = new(m.M13, m.M23, m.M33, m.M43);
    }
}
