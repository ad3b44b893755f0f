using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>An icon on the radar.</summary>
public sealed class BallonView : View
{
    [Field]
    private CanvasGroup _canvasGroup = null!;

    [Field]
    private Image _image = null!;

    /// <summary>A slightly larger copy behind the icon, as an outline.</summary>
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

/// <summary>The icons of the radar. Unused ones become transparent instead of inactive, because that is faster in every frame.</summary>
public sealed class BallonViewPool(BallonView template, int size) : ViewPool<BallonView>(template, size)
{
    protected override void ShowView(BallonView view) { }

    protected override void HideView(BallonView view) => view.SetAlpha(0);
}
