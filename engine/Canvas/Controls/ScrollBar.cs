namespace Korvanth.Engine;

/// <summary>The draggable thumb of a <see cref="ScrollArea"/>. It grows while the pointer is over it.</summary>
public sealed class ScrollBar : CanvasPart, IPointerDown, IDrag, IHover
{
    public ScrollArea Area = null!;

    /// <summary>The visible part.</summary>
    public CanvasRect? Look;
    public float Width = 6;
    public float WidthUnderPointer = 12;

    public void OnPointerDown(PointerEvent e) => Follow(e);

    public void OnDrag(PointerEvent e) => Follow(e);

    private void Follow(PointerEvent e)
    {
        CanvasRect.ScreenToLocal(e.Position, out var at);
        var rect = CanvasRect.Rect;
        float half = Area.Thumb == null ? 0 : Area.Thumb.Height / 2;
        if (rect.Height > 2 * half)
            Area.Position = Math.Clamp((at.Y - rect.Bottom - half) / (rect.Height - 2 * half), 0, 1);
    }

    public void OnHover(bool over) => Look.IfAlive()?.SetWidth(over ? WidthUnderPointer : Width);
}
