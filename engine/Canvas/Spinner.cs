/*
 * Draws dots on a circle with rising opacity and moves them on by one place eight times a second.
 */
namespace Korvanth.Engine;

/// <summary>Eight dots that rotate once a second, as a loading indicator.</summary>
public sealed class Spinner : Graphic
{
    private const int Dots = 8;

    internal override void Draw(Painter painter)
    {
        var rect = CanvasRect.Rect;
        float size = MathF.Min(rect.Width, rect.Height),
            dot = size * 0.2f;
        var color = Color * Tint;
        int first = (int)(Time.UnscaledNow * Dots);
        for (int i = 0; i < Dots; i++)
        {
            // Sine gives x, so angle 0 is at the top and the dots run clockwise.
            var (sin, cos) = MathF.SinCos((first + i) * MathF.Tau / Dots);
            var at = rect.Center + new Vector2(sin, cos) * (size - dot) / 2;
            // From 0.12 at i = 0 to 1 at i = 7, the leading dot.
            var faded = color.WithAlpha(color.A * (0.12f + 0.88f * i / (Dots - 1)));
            painter.Panel(new(at.X - dot / 2, at.Y - dot / 2, dot, dot), dot / 2, faded, faded, false, false);
        }
    }
}
