namespace Korvanth.Engine;

/// <summary>A flat rectangle; y runs up.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    public bool Contains(Vector2 point) => point.X >= X && point.X <= Right && point.Y >= Y && point.Y <= Top;

    /// <summary>Smaller by a margin on each side.</summary>
    public Rect Inside(float margin) => new(X + margin, Y + margin, Width - 2 * margin, Height - 2 * margin);
}
