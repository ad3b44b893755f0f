namespace Korvanth.Workshop.Buildings;

/// <summary>A hole in a wall. Depth 0 means right through; below 0, what lies behind is built by somebody else.</summary>
public record struct Hole(float X, float Y, float W, float H, bool Arch = false, float Depth = 0)
{
    public readonly float Top(float x)
    {
        if (!Arch)
            return Y + H;
        float r = W / 2,
            d = Math.Clamp((x - X - r) / r, -1, 1);
        return Y + H - r + r * MathF.Sqrt(1 - d * d);
    }
}
