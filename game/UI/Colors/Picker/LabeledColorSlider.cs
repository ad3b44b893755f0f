/*
 * Joins a slider from 0 to 1 with a text field that shows the same value as a whole number. Typed
 * numbers are sent to the slider, and its change event updates the text and raises
 * ColorValueChanged. Setting Value updates both without that event, which lets the picker write to
 * it freely. A second channel type can take over, which changes the label, range and track.
 */
using Korvanth.Vashmere.UI;

namespace Quillon.ColorPicker;

/// <summary>A slider for one channel of a colour, from 0 to 1. Its text field shows the usual range, such as 0 to 255.</summary>
public sealed class LabeledColorSlider : Component
{
    [Field]
    private EventAwareSlider _slider = null!;

    [Field]
    private UiInputField _input = null!;

    [Field]
    private Label _label = null!;

    [Field]
    private SliderBackgroundController _bgController = null!;

    [Field]
    private SliderType _sliderType;

    /// <summary>The channel of this slider in HSV mode.</summary>
    [Field]
    private SliderType _secondarySliderType;

    private bool _useSecondaryMode;
    private float _sliderValueBackup;

    public event Action<float>? ColorValueChanged;

    public SliderType Type => _useSecondaryMode ? _secondarySliderType : _sliderType;

    public float Value
    {
        get => _slider.Value;
        set
        {
            _slider.SetValue(value, sendEvent: false);
            UpdateInputLabel(value);
        }
    }

    protected override void OnCreated()
    {
        // Must be set before the background starts, because it reads this slider's Type to draw
        // its first track.
        _bgController.Parent = this;
        _slider.Changed += OnSliderValueChanged;
        _input.Filter = sign => char.IsAsciiDigit(sign) ? sign : '\0';
        _input.InputSelected += () => _sliderValueBackup = _slider.Value;
        _input.Changed += OnInputValueChanged;
        _input.EditEnded += OnInputEndEdit;
        ShowName();
    }

    /// <summary>
    /// Saturation and value also count to 255, not to 100.
    /// </summary>
    public int GetMaxValue() => Type == SliderType.Hue ? 360 : 255;

    public void SetSliderValueAndSendEvent(float value) => _slider.SetValue(value, sendEvent: true);

    /// <summary>
    /// The slider's value is not converted, so the caller must set Value afterwards.
    /// </summary>
    public void ToggleSliderMode()
    {
        _useSecondaryMode = !_useSecondaryMode;
        _bgController.ToggleSliderMode();
        ShowName();
    }

    /// <summary>
    /// Takes the first letter of the enum member's name, such as "S" for Sat, so renaming a member
    /// can change the label.
    /// </summary>
    private void ShowName() => _label.Text = Type.ToString()[..1];

    private void OnSliderValueChanged(float value)
    {
        UpdateInputLabel(value);
        ColorValueChanged?.Invoke(value);
    }

    // The small offset compensates for rounding errors, which turn 127 into 126.9999.
    private void UpdateInputLabel(float value) => _input.Text = ((int)(GetMaxValue() * value + 0.001f)).ToString();

    private void OnInputValueChanged(string text)
    {
        if (!_input.IsEditing)
            return;
        // Numbers above the range are capped: 300 becomes 255 for red, which sets the slider to 1.
        // Digits too many for an int count as the maximum.
        var number =
            int.TryParse(text, out var typed) ? Math.Min(typed, GetMaxValue())
            : text == "" ? 0
            : GetMaxValue();
        SetSliderValueAndSendEvent(number / (float)GetMaxValue());
        _input.CaretToEnd();
    }

    private void OnInputEndEdit(EditEnd how)
    {
        // Escape restores the value from before editing and tells the picker. The tolerance avoids
        // an event when the slider has not really moved.
        if (how == EditEnd.Escape && MathF.Abs(_slider.Value - _sliderValueBackup) > 1e-5f)
            SetSliderValueAndSendEvent(_sliderValueBackup);
        UpdateInputLabel(_slider.Value);
    }
}
