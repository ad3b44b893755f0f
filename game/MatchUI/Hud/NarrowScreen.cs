namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// Scales its children down on a narrow screen, and keeps them near the centre of a very wide or high one. Elements that are attached to
/// an edge stay there.
/// </summary>
public sealed class NarrowScreen : CanvasPart
{
    /// <summary>The width that it needs, in canvas units.</summary>
    [Field]
    private float _width = 1700;

    /// <summary>The largest width, in canvas units: a little more than two and a third times the height.</summary>
    [Field]
    private float _widest = 2600;

    /// <summary>The largest height, in canvas units. It is 1080 for pages that are made for 16:9.</summary>
    [Field]
    private float _highest = float.MaxValue;

    protected override void OnStarted()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDestroyed() => Screen.Resized -= Fit;

    private void Fit()
    {
        if (Transform.Parent is not CanvasRect parent)
            return;
        var room = parent.Rect.Size;
        var scale = Math.Min(1, room.X / _width);
        Transform.LocalScale = new(scale, scale, 1);
        CanvasRect.SizeDelta = new Vector2(Math.Min(room.X, _widest), Math.Min(room.Y, _highest)) / scale - room;
    }
}
