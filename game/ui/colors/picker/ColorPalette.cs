using Korvanth.Vashmere.UI;
using Quillon.Utils;

namespace Quillon.ColorPicker;

/// <summary>
/// A square on which the player picks saturation and value. While the <see cref="Dropper"/> is active, it shows the pixels around the
/// pointer instead.
/// </summary>
public sealed class ColorPalette : Component, IPointerDown, IDrag
{
    private const int Side = 512;

    [Field]
    private RawImage _paletteImage = null!;

    [Field]
    private CanvasRect _marker = null!;

    [Field]
    private CanvasRect _dropperSelectionMarker = null!;

    private Texture? _texture;
    private float? _shownHue;

    /// <summary>Passes saturation and value, both from 0 to 1.</summary>
    public event Action<Vector2>? ColorPicked;

    public Vector2 MarkerPosition => _marker.AnchorMin;

    protected override void OnDestroyed()
    {
        if (_texture != null)
            Destroy(_texture);
    }

    public void SelectColor(HSVColor color)
    {
        Init();
        if (_shownHue != color.H)
            ColorPictures.DrawHue(_texture!, color.H);
        _shownHue = color.H;
        _marker.AnchorMin = _marker.AnchorMax = new(color.S, color.V);
    }

    private void Init()
    {
        if (_texture == null)
            _texture = ColorPictures.Empty(Side, Side);
        _paletteImage.Texture = _texture;
    }

    public void OnPointerDown(PointerEvent e) => OnDrag(e);

    public void OnDrag(PointerEvent e) => ColorPicked?.Invoke(ColorPictures.PointOn(_paletteImage.CanvasRect, e.Position));

    /// <param name="block">A square block of pixels, row by row from the bottom.</param>
    public void ShowEnlargedPixels(ReadOnlySpan<Color> block)
    {
        Init();
        int lines = (int)MathF.Sqrt(block.Length),
            size = Side / lines;
        var pixels = new Color[Side * Side];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = block[i / Side / size * lines + i % Side / size];
        _texture!.SetPixels(pixels);
        _texture.Apply();
        _shownHue = null;
    }

    public void ShowDropperMarker(bool on)
    {
        _marker.SceneObject.SetActive(!on);
        _dropperSelectionMarker.SceneObject.SetActive(on);
    }
}
