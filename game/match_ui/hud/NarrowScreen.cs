namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// Draws its tree smaller on a screen that is too narrow for it, and keeps it in the middle of a very wide one, where the eyes are. What
/// hangs at an edge stays there.
/// </summary>
public sealed class NarrowScreen : CanvasPart
{
    /// <summary>Canvas units that it needs.</summary>
    [Field]
    private float _width = 1700;

    /// <summary>Canvas units that it takes at the most: two and a third times the height, and a little.</summary>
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
