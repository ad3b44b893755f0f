namespace Korvanth.Workshop.Buildings;

/// <summary>A hole in a wall. With a depth of 0 it goes right through. With a depth below 0, the caller builds what is behind it.</summary>
public record struct Hole(float X, float Y, float W, float H, bool Arch = false, float Depth = 0)
{
    /// <summary>Where the straight sides end and the arch begins.</summary>
    public readonly float SideTop => Arch ? Y + H - W / 2 : Y + H;

    public readonly float Top(float x)
    {
        if (!Arch)
            return Y + H;
        float r = W / 2,
            d = Math.Clamp((x - X - r) / r, -1, 1);
        return Y + H - r + r * MathF.Sqrt(1 - d * d);
    }
}
