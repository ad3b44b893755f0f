namespace Korvanth.Vashmere.Settings;

/// <summary>Remembers the place of a control that the player has moved, so that it can return there during a match.</summary>
internal sealed class StandardPlace : CanvasPart
{
    private Vector2 _anchorMin,
        _anchorMax,
        _position,
        _size;

    public void Remember()
    {
        var control = CanvasRect;
        (_anchorMin, _anchorMax) = (control.AnchorMin, control.AnchorMax);
        (_position, _size) = (control.AnchoredPosition, control.SizeDelta);
    }

    public void Restore()
    {
        var control = CanvasRect;
        (control.AnchorMin, control.AnchorMax) = (_anchorMin, _anchorMax);
        (control.AnchoredPosition, control.SizeDelta) = (_position, _size);
    }
}
