namespace Korvanth.Engine;

/// <summary>Where something lies within the room that it has.</summary>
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
    /// <summary>0 left, 1 right.</summary>
    public static float Across(this Align align) => (int)align % 3 * 0.5f;

    /// <summary>0 top, 1 bottom.</summary>
    public static float Down(this Align align) => (int)align / 3 * 0.5f;
}
