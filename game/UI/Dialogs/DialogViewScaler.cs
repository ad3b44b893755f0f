namespace Korvanth.Vashmere.UI;

/// <summary>Keeps a dialog as large as its parent, even after it was moved to another one.</summary>
public sealed class DialogViewScaler : Component
{
    [Field]
    private bool _ignoreScaleX;

    [Field]
    private bool _ignoreScaleY;

    protected override void OnFrame()
    {
        var own = this.CanvasRect;
        if (own.Parent is not CanvasRect parent)
            return;
        if (!_ignoreScaleX)
            own.SetWidth(parent.Rect.Width);
        if (!_ignoreScaleY)
            own.SetHeight(parent.Rect.Height);
        own.AnchoredPosition = Vector2.Zero;
    }
}
