namespace Korvanth.Engine;

/// <summary>How a picture fills its rectangle.</summary>
public enum Fitting
{
    /// <summary>Changes its proportions to fill the rectangle.</summary>
    Stretch,

    /// <summary>Shows the whole picture as large as possible.</summary>
    Inside,

    /// <summary>Fills the rectangle and cuts off the rest.</summary>
    Cover,
}

/// <summary>
/// Shows a sprite: a picture, or an icon in one colour. Without a sprite it is a panel, which can also be filled partially like a progress
/// bar. With a <see cref="Fitting"/> it is invisible until it has a sprite.
/// </summary>
public class Image : Panel
{
    public Sprite? Sprite;

    /// <summary>The visible part from the left, from 0 to 1.</summary>
    public float Fill = 1;
    public Fitting Fitting;

    /// <summary>The position of a smaller picture, and the visible part of a larger one.</summary>
    public Align Align = Align.Center;

    internal override void Draw(Painter painter)
    {
        float fill = Math.Clamp(Fill, 0, 1);
        var rect = CanvasRect.Rect;
        if (fill <= 0 || Sprite == null && Fitting != Fitting.Stretch)
            return;
        DrawShadow(painter, rect);
        if (Sprite == null)
        {
            // Keeps round ends.
            var bar = rect with
            {
                Width = MathF.Max(rect.Width * fill, MathF.Min(rect.Width, RadiusIn(rect) * 2)),
            };
            DrawGround(painter, bar);
            DrawRim(painter, bar);
            return;
        }
        var (area, part) = Pictures.Fit(rect, Sprite.Size, Fitting, Align);
        painter.Picture(
            area with
            {
                Width = area.Width * fill,
            },
            Sprite,
            part with
            {
                Width = part.Width * fill,
            },
            Color * Tint,
            RadiusIn(rect)
        );
        DrawRim(painter, rect);
    }
}

/// <summary>Shows a texture.</summary>
public class RawImage : Panel
{
    public Texture? Texture;
    public Fitting Fitting;
    public Align Align = Align.Center;

    /// <summary>The visible part, from 0 to 1. For scrolling maps.</summary>
    public Rect Part = Rect.Whole;

    internal override void Draw(Painter painter)
    {
        if (Texture == null)
            return;
        var rect = CanvasRect.Rect;
        DrawShadow(painter, rect);
        var (area, part) = Pictures.Fit(rect, new Vector2(Texture.Width, Texture.Height) * Part.Size, Fitting, Align);
        var seen = new Rect(
            Part.X + part.X * Part.Width,
            Part.Y + part.Y * Part.Height,
            part.Width * Part.Width,
            part.Height * Part.Height
        );
        painter.Picture(area, Texture, seen, Color * Tint, RadiusIn(rect));
        DrawRim(painter, rect);
    }
}

internal static class Pictures
{
    /// <summary>Returns the drawn area, and the visible part of the picture.</summary>
    public static (Rect Area, Rect Part) Fit(Rect room, Vector2 size, Fitting fitting, Align align)
    {
        if (fitting == Fitting.Stretch || size.X <= 0 || size.Y <= 0 || room.Width <= 0 || room.Height <= 0)
            return (room, Rect.Whole);
        float shape = size.X / size.Y / (room.Width / room.Height),
            right = align.Across(),
            up = 1 - align.Down();
        var kept = new Vector2(MathF.Min(1, shape), MathF.Min(1, 1 / shape));
        if (fitting == Fitting.Inside)
            return (
                new(
                    room.X + room.Width * (1 - kept.X) * right,
                    room.Y + room.Height * (1 - kept.Y) * up,
                    room.Width * kept.X,
                    room.Height * kept.Y
                ),
                Rect.Whole
            );
        kept = new(MathF.Min(1, 1 / shape), MathF.Min(1, shape));
        return (room, new((1 - kept.X) * right, (1 - kept.Y) * up, kept.X, kept.Y));
    }
}
