/*
 * Holds a rectangle as its lower left corner and its size; the other edges and the center are
 * computed from these on each call.
 */
using System.Globalization;

namespace Korvanth.Engine;

/// <summary>A rectangle with y up.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    /// <summary>The whole picture, in coordinates from 0 to 1.</summary>
    public static readonly Rect Whole = new(0, 0, 1, 1);

    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    /// <summary>
    /// All four edges count as inside, so a point on the border between two adjacent rectangles is
    /// in both.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X <= Right && point.Y >= Y && point.Y <= Top;

    /// <summary>Reads left, bottom, width and height.</summary>
    public static Rect Parse(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length != 4)
            throw new FormatException("expected left, bottom, width and height");
        // The invariant culture keeps "0 0 0.5 1" readable on systems with a decimal comma. A part
        // that is not a number also throws a FormatException.
        var n = Array.ConvertAll(parts, p => float.Parse(p, CultureInfo.InvariantCulture));
        return new(n[0], n[1], n[2], n[3]);
    }
}
