namespace Korvanth.Vashmere.Game.UI;

/// <summary>Draws its tree smaller on a screen that is too narrow for it. What hangs at an edge stays there.</summary>
public sealed class NarrowScreen : CanvasPart
{
    /// <summary>Canvas units that it needs.</summary>
    [Field]
    private float _width = 1700;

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
        CanvasRect.SizeDelta = room * (1 / scale - 1);
    }
}
