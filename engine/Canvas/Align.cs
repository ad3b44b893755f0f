namespace Korvanth.Engine;

/// <summary>The position of content within its available space.</summary>
public enum Align
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

internal static class Aligns
{
    /// <summary>0 for left, 1 for right.</summary>
    public static float Across(this Align align) => (int)align % 3 * 0.5f;

    /// <summary>0 for top, 1 for bottom.</summary>
    public static float Down(this Align align) => (int)align / 3 * 0.5f;
}
