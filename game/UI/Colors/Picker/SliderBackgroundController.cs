/*
 * Paints a slider's track as a row of colours, one for each position. It redraws whenever the
 * picker raises ColorUpdated, because a track such as red's depends on the other channels of the
 * chosen colour. A switch between RGB and HSV raises no such event, so ToggleSliderMode starts its
 * own redraw. The texture belongs to this component, which reuses it while the width fits and
 * destroys it at the end.
 */
using Korvanth.Vashmere.UI;
using Quillon.Utils;

namespace Quillon.ColorPicker;

/// <summary>Colours a slider's track to show which colour each position would select.</summary>
public sealed class SliderBackgroundController : Component
{
    private const int Steps = 256;

    /// <summary>The lowest value for the track's colours. Without it, the track of a dark colour would be black.</summary>
    private const float LeastValue = 0.3f;

    [Field]
    private RawImage _sliderBackground = null!;

    /// <summary>
    /// One buffer, overwritten at each redraw, so that dragging a slider does not allocate a new
    /// array every time.
    /// </summary>
    private readonly Color[] _colors = new Color[Steps];

    private ColorPicker _colorPicker = null!;

    [Runtime]
    public LabeledColorSlider Parent = null!;

    protected override void OnCreated() => _colorPicker = GetComponentInParents<ColorPicker>()!;

    protected override void OnStarted()
    {
        // By now the parent slider has set Parent in its OnCreated, which the first drawing needs.
        _colorPicker.ColorUpdated += UpdateBackround;
        GenerateSliderTexture();
    }

    protected override void OnDestroyed()
    {
        _colorPicker.ColorUpdated -= UpdateBackround;
        if (_sliderBackground.Texture != null)
            Destroy(_sliderBackground.Texture);
    }

    private void UpdateBackround(Color color) => GenerateSliderTexture();

    public void ToggleSliderMode() => StartRoutine(DelayedUpdateBg());

    /// <summary>Waits one frame, because the picker has its new values only then.</summary>
    private IEnumerator DelayedUpdateBg()
    {
        yield return null;
        GenerateSliderTexture();
    }

    private void GenerateSliderTexture()
    {
        var colors = Parent.Type == SliderType.Hue ? ColorPictures.Hues : GenerateColorSpectrum();
        var track = _sliderBackground.Texture;
        // A new texture is needed only at first or when the number of colours changes. Otherwise
        // the pixels are replaced in place.
        if (track == null || track.Width != colors.Length)
        {
            if (track != null)
                Destroy(track);
            _sliderBackground.Texture = ColorPictures.Line(colors, isUpright: false);
            return;
        }
        track.SetPixels(colors);
        track.Apply();
    }

    private Color[] GenerateColorSpectrum()
    {
        for (int i = 0; i < Steps; i++)
            _colors[i] = GetColorByTypeAndIndex(i);
        return _colors;
    }

    private Color GetColorByTypeAndIndex(int index)
    {
        // Dividing by 255 rather than 256 makes the track reach both ends: index 0 gives 0 and
        // index 255 gives 1.
        float t = index / (Steps - 1f);
        var chosen = _colorPicker.SelectedColor with { A = 1 };
        // Only the slider's own channel varies. With a chosen colour of (0.2, 0.5, 0.7), red's
        // track runs from (0, 0.5, 0.7) to (1, 0.5, 0.7). Hue does not get here, as
        // GenerateSliderTexture handles it.
        return Parent.Type switch
        {
            SliderType.Red => chosen with { R = t },
            SliderType.Green => chosen with { G = t },
            SliderType.Blue => chosen with { B = t },
            SliderType.Alpha => new(1, 1, 1, t),
            SliderType.Sat => Colorist.HSVtoRGB(_colorPicker.Hue, t, MathF.Max(_colorPicker.ValueHSV, LeastValue), 1),
            SliderType.Val => Colorist.HSVtoRGB(_colorPicker.Hue, _colorPicker.Saturation, t, 1),
            _ => new(1, 0, 0),
        };
    }
}
