using Quillon.Utils;

namespace Korvanth.Vashmere.UI.ColorFields;

/// <summary>A square on which the player picks the saturation and value of a colour. Its hue is fixed.</summary>
public class ColorPalette : Component, IPointerDown, IDrag
{
    [Field]
    private RawImage _paletteImage = null!;

    [Field]
    private CanvasRect _marker = null!;

    private Texture? _texture;
    private float? _shownHue;

    /// <summary>Passes saturation and value, both from 0 to 1.</summary>
    public event Action<Vector2>? ColorPicked;

    /// <summary>The width and height of the picture in pixels.</summary>
    protected virtual int Side => 128;

    protected CanvasRect Marker => _marker;

    protected override void OnCreated()
    {
        if (_texture == null)
            ShowHue(0);
    }

    protected override void OnDestroyed()
    {
        if (_texture != null)
            Destroy(_texture);
    }

    public void SelectColor(HSVColor color)
    {
        if (_shownHue != color.H)
            ShowHue(color.H);
        _marker.AnchorMin = _marker.AnchorMax = new(color.S, color.V);
    }

    private void ShowHue(float hue)
    {
        ColorPictures.DrawHue(GetPicture(), hue);
        _shownHue = hue;
    }

    /// <summary>Replaces the shades until the next colour is selected.</summary>
    protected void ShowPixels(Color[] pixels)
    {
        var picture = GetPicture();
        picture.SetPixels(pixels);
        picture.Apply();
        _shownHue = null;
    }

    private Texture GetPicture()
    {
        if (_texture == null)
            _paletteImage.Texture = _texture = ColorPictures.Empty(Side, Side);
        return _texture;
    }

    public void OnPointerDown(PointerEvent e) => OnDrag(e);

    public void OnDrag(PointerEvent e) => ColorPicked?.Invoke(ColorPictures.PointOn(_paletteImage.CanvasRect, e.Position));
}
