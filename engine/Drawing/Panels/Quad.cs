namespace Korvanth.Engine.Drawing;

/// <summary>What the shader makes of a quad. Everything a canvas shows is one of these, so that a whole screen is one draw call.</summary>
internal enum QuadKind : byte
{
    /// <summary>A piece of a texture times the colours.</summary>
    Picture,

    /// <summary>The colours alone.</summary>
    Fill,

    /// <summary>Only its rim, <see cref="Quad.Width"/> thick, inwards.</summary>
    Rim,

    /// <summary>Fades out over <see cref="Quad.Width"/> to both sides of its edge.</summary>
    Shadow,

    /// <summary>The blurred scene behind it, covered by the colours as far as their alpha says.</summary>
    Glass,
}

/// <summary>
/// One rectangle of a canvas with round corners. Lengths are in the canvas's drawing units (virtual pixels on the screen),
/// y runs up.
/// </summary>
internal struct Quad
{
    public QuadKind Kind;
    public Vector2 Center;

    /// <summary>Half its width and height.</summary>
    public Vector2 Half;

    /// <summary>Radians, anticlockwise.</summary>
    public float Turn;
    public float Radius;

    /// <summary>Of a rim or a shadow; for glass how much of it is there, 0 to 1.</summary>
    public float Width;

    /// <summary>Further inwards than this there is nothing to see of it, so that it need not be drawn; 0 where there is.</summary>
    public float Hollow;

    /// <summary>Moves its upper edge to the right and its lower one to the left by as much.</summary>
    public float Slant;

    public Color LowerLeft,
        UpperLeft,
        UpperRight,
        LowerRight;

    /// <summary>Null for the shared atlas. Each change of textures costs a draw call.</summary>
    public Texture? Texture;

    /// <summary>The part of the texture, 0 to 1, from its lower left to its upper right corner.</summary>
    public Vector2 UvLow,
        UvHigh;

    /// <summary>One colour all over.</summary>
    public Color Color
    {
        set => LowerLeft = UpperLeft = UpperRight = LowerRight = value;
    }
}

/// <summary>Nothing outside of it is drawn; its corners may be round.</summary>
internal readonly record struct QuadClip(Vector2 Center, Vector2 Half, float Radius)
{
    public static readonly QuadClip None = new(default, new(1e6f), 0);
}
