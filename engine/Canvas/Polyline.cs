namespace Korvanth.Engine;

/// <summary>A line through several points, in canvas units from the upper left corner of its rectangle, with y up.</summary>
public sealed class Polyline : Graphic
{
    [Runtime]
    public readonly List<Vector2> Points = [];
    public float Width = 2;

    internal override void Draw(Painter painter)
    {
        var rect = CanvasRect.Rect;
        var corner = new Vector2(rect.Left, rect.Top);
        for (var i = 1; i < Points.Count; i++)
            painter.Line(corner + Points[i - 1], corner + Points[i], Width, Color * Tint);
    }
}
