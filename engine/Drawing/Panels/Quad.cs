namespace Korvanth.Engine.Drawing;

/// <summary>How the shader draws a quad. Everything on a canvas is a quad, so that a whole screen is one draw call.</summary>
internal enum QuadKind : byte
{
    /// <summary>A part of a texture multiplied with the colours.</summary>
    Picture,

    /// <summary>Only the colours.</summary>
    Fill,

    /// <summary>Only a border with the thickness <see cref="Quad.Width"/>, inside of the edge.</summary>
    Rim,

    /// <summary>Fades out over <see cref="Quad.Width"/> on both sides of its edge.</summary>
    Shadow,

    /// <summary>The blurred scene, covered by the colours according to their alpha.</summary>
    Glass,
}

/// <summary>A rectangle of a canvas with round corners. Lengths are virtual pixels on the screen, y points up.</summary>
internal struct Quad
{
    public QuadKind Kind;
    public Vector2 Center;

    /// <summary>Half its width and height.</summary>
    public Vector2 Half;

    /// <summary>The rotation in radians, anticlockwise.</summary>
    public float Turn;
    public float Radius;

    /// <summary>The width of a border or a shadow. For glass the opacity from 0 to 1.</summary>
    public float Width;

    /// <summary>
    /// The distance from the edge at which the inner part becomes invisible and can be skipped. 0 if everything is visible.
    /// </summary>
    public float Hollow;

    /// <summary>Moves the upper edge to the right and the lower one to the left by this distance.</summary>
    public float Slant;

    public Color LowerLeft,
        UpperLeft,
        UpperRight,
        LowerRight;

    /// <summary>Null for the shared atlas. Each change of the texture needs another draw call.</summary>
    public Texture? Texture;

    /// <summary>The used part of the texture, from the lower left to the upper right corner, from 0 to 1.</summary>
    public Vector2 UvLow,
        UvHigh;

    /// <summary>Sets all corners to one colour.</summary>
    public Color Color
    {
        set => LowerLeft = UpperLeft = UpperRight = LowerRight = value;
    }
}

/// <summary>Everything outside is hidden. The corners can be round.</summary>
internal readonly record struct QuadClip(Vector2 Center, Vector2 Half, float Radius)
{
    public static readonly QuadClip None = new(default, new(1e6f), 0);
}
