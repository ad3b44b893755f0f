/*
 * Keeps a slider and the field's hue in step, over a background that shows all hues.
 */
namespace Korvanth.Vashmere.UI.ColorFields;

/// <summary>Chooses a hue, in degrees.</summary>
public sealed class ColorHueSlider : Field<float>
{
    [Field]
    private Slider _slider = null!;

    [Field]
    private RawImage _hueSliderBackground = null!;

    protected override void OnCreated()
    {
        _slider.Changed += ApplyValue;
        _hueSliderBackground.Texture = ColorPictures.Line(ColorPictures.Hues, isUpright: true);
    }

    protected override void OnDestroyed() => Destroy(_hueSliderBackground.Texture!);

    protected override void ApplyValue(float hue)
    {
        base.ApplyValue(hue);
        // Set silently, so that moving the slider from code does not raise Changed and enter this
        // method again.
        _slider.SetSilently(hue);
    }
}
