namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// Scales its content down on narrow screens, and keeps it near the middle of very wide ones. Elements at the edges keep their place.
/// </summary>
public sealed class NarrowScreen : CanvasPart
{
    /// <summary>The width that the content needs, in canvas units.</summary>
    [Field]
    private float _width = 1700;

    /// <summary>The greatest width of the content, in canvas units.</summary>
    [Field]
    private float _widest = 2600;

    protected override void OnStarted()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDestroyed() => Screen.Resized -= Fit;

    private void Fit()
    {
        var room = ((CanvasRect)Transform.Parent!).Rect.Size;
        var scale = Math.Min(1, room.X / _width);
        Transform.LocalScale = new(scale, scale, 1);
        CanvasRect.SizeDelta = new Vector2(Math.Min(room.X, _widest), room.Y) / scale - room;
    }
}
