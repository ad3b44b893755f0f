/*
 * Draws one hue as a square and marks a saturation and value on it. Pointer input only raises
 * ColorPicked; the marker stays put until SelectColor is called. That call redraws the texture
 * only for a new hue, otherwise it just moves the marker.
 */
using Quillon.Utils;

namespace Korvanth.Vashmere.UI.ColorFields;

/// <summary>A square on which the player picks the saturation and value of a colour. Its hue is fixed.</summary>
public sealed class ColorPalette : Component, IPointerDown, IDrag
{
    [Field]
    private RawImage _paletteImage = null!;

    [Field]
    private CanvasRect _marker = null!;

    private Texture? _texture;
    /// <summary>
    /// Replaced only on a redraw, so S and V can lag behind the marker; only H is compared.
    /// </summary>
    private HSVColor _current;

    /// <summary>Passes saturation and value, both from 0 to 1.</summary>
    public event Action<Vector2>? ColorPicked;

    protected override void OnCreated()
    {
        // SelectColor may already have drawn a hue, which must not be overwritten.
        if (_texture == null)
            GeneratePaletteTexture(default);
    }

    protected override void OnDestroyed()
    {
        if (_texture != null)
            Destroy(_texture);
    }

    public void SelectColor(HSVColor color)
    {
        // Measured from the last drawn hue, so tiny steps add up: after 10, 10.0006 is skipped but
        // 10.0012 redraws.
        if (_texture == null || MathF.Abs(color.H - _current.H) > 0.001f)
            GeneratePaletteTexture(color);
        SetMarkerPosition(color.S, color.V);
    }

    private void GeneratePaletteTexture(HSVColor color)
    {
        _current = color;
        if (_texture == null)
            _texture = ColorPictures.Empty(128, 128);
        ColorPictures.DrawHue(_texture, color.H);
        _paletteImage.Texture = _texture;
    }

    private void SetMarkerPosition(float x, float y) => _marker.AnchorMin = _marker.AnchorMax = new(x, y);

    public void OnPointerDown(PointerEvent e) => OnDrag(e);

    public void OnDrag(PointerEvent e) => ColorPicked?.Invoke(ColorPictures.PointOn(_paletteImage.CanvasRect, e.Position));
}
