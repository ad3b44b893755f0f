namespace Korvanth.Engine.Geometry;

/// <summary>A flat part of a solid with its own area in the light map.</summary>
public sealed class Chart
{
    public Vector3 Origin;
    public Vector3 AxisU;
    public Vector3 AxisV;
    public Vector3 Normal;

    /// <summary>For a part of a round surface: how far the normal leans along AxisU, in radians per metre from the middle.</summary>
    public float Lean;

    public (float X, float Y) Min = (1e9f, 1e9f);
    public (float X, float Y) Max = (-1e9f, -1e9f);
    public float Density = 1;

    // In texels, after packing. The inner size excludes a border of one texel.
    public int X;
    public int Y;
    public int Width;
    public int Height;
    public int InnerWidth;
    public int InnerHeight;

    /// <summary>Extends the area to a point. Returns where it is along the two axes.</summary>
    public Vector2 Include(Vector3 point)
    {
        float x = Vector3.Dot(point - Origin, AxisU),
            y = Vector3.Dot(point - Origin, AxisV);
        Min = (Math.Min(Min.X, x), Math.Min(Min.Y, y));
        Max = (Math.Max(Max.X, x), Math.Max(Max.Y, y));
        return new(x, y);
    }
}
