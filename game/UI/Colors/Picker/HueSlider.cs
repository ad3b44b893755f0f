/*
 * Wraps a slider whose value is the hue itself, and paints the hues behind it. Setting Value is
 * silent, for use by the picker, while a move of the slider raises HueValueChanged.
 */
using Korvanth.Vashmere.UI;

namespace Quillon.ColorPicker;

/// <summary>Chooses a hue, in degrees.</summary>
public sealed class HueSlider : Component
{
    [Field]
    private EventAwareSlider _slider = null!;

    [Field]
    private RawImage _hueSliderBackground = null!;

    public event Action<float>? HueValueChanged;

    public float Value
    {
        get => _slider.Value;
        set => _slider.SetValue(value, sendEvent: false);
    }

    protected override void OnCreated()
    {
        _slider.Changed += hue => HueValueChanged?.Invoke(hue);
        _hueSliderBackground.Texture = ColorPictures.Line(ColorPictures.Hues, isUpright: true);
    }

    /// <summary>
    /// The texture was made for this slider alone in OnCreated, so it is released here.
    /// </summary>
    protected override void OnDestroyed() => Destroy(_hueSliderBackground.Texture!);

    public void SetSliderValueAndSendEvent(float hue) => _slider.SetValue(hue, sendEvent: true);
}
