using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>A sign on the radar.</summary>
public sealed class BallonView : View
{
    [Field]
    private CanvasGroup _canvasGroup = null!;

    [Field]
    private Image _image = null!;

    /// <summary>The same below it, a little larger, so that it stands out from the map.</summary>
    [Field]
    private Image _rim = null!;

    public CanvasRect RectTransform => this.CanvasRect;

    public void SetAlpha(float alpha) => _canvasGroup.Alpha = alpha;

    public void SetColor(Color color) => _image.Color = color;

    public void SetSprite(Sprite sprite) => _image.Sprite = _rim.Sprite = sprite;

    public void SetSize(float size)
    {
        if (Transform.LocalScale.X != size)
            Transform.LocalScale = new(size);
    }
}

/// <summary>Signs that are never switched off, only made transparent: the radar needs others in every frame.</summary>
public sealed class BallonViewPool(BallonView template, int size) : ViewPool<BallonView>(template, size)
{
    protected override void ShowView(BallonView view) { }

    protected override void HideView(BallonView view) => view.SetAlpha(0);
}
