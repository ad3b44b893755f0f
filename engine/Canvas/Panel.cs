namespace Korvanth.Engine;

/// <summary>A panel with round corners, border, shadow and a blurred background.</summary>
public class Panel : Graphic
{
    /// <summary>The radius of the corners. Below 1 it is a share of the shorter side, so that 0.5 makes a circle or a pill.</summary>
    public float Radius;

    /// <summary>The colour at the bottom, or at the right side. Null for a single colour.</summary>
    public Color? Low;

    /// <summary>The gradient runs to the right.</summary>
    public bool Across;

    public Color Rim = Color.Clear;
    public float RimWidth = 1.5f;

    public Color Shadow = Color.Clear;
    public float ShadowSize = 21;
    public float ShadowDown = 6;

    /// <summary>
    /// Shows the blurred scene behind the panel, depending on the opacity of its colours. A page that hides the scene has no use for it.
    /// </summary>
    public bool Glass;

    internal override void Draw(Painter painter)
    {
        var rect = CanvasRect.Rect;
        DrawShadow(painter, rect);
        DrawGround(painter, rect);
        DrawRim(painter, rect);
    }

    private protected float RadiusIn(Rect rect) => Rounded(Radius, rect.Size);

    internal static float Rounded(float radius, Vector2 size) => radius < 1 ? radius * MathF.Min(size.X, size.Y) : radius;

    private protected void DrawShadow(Painter painter, Rect rect)
    {
        if (Shadow.A > 0)
            painter.Shadow(rect with { Y = rect.Y - ShadowDown }, RadiusIn(rect), Shadow * Tint, ShadowSize, Glass ? ShadowDown : 0);
    }

    private protected void DrawGround(Painter painter, Rect rect)
    {
        var tint = Tint;
        Color top = Color * tint,
            low = (Low ?? Color) * tint;
        if (top.A > 0 || low.A > 0)
            painter.Panel(rect, RadiusIn(rect), top, low, Across, Glass);
    }

    private protected void DrawRim(Painter painter, Rect rect)
    {
        if (Rim.A > 0)
            painter.Rim(rect, RadiusIn(rect), Rim * Tint, RimWidth);
    }
}
