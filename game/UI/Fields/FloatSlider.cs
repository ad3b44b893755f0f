/*
 * Keeps a slider and a text box in step, with the slider as the holder of the number. Code and
 * typed text both write to the slider, whose Changed event then updates the text and reports the
 * value through the base class.
 */
using System.Globalization;

namespace Korvanth.Vashmere.UI;

/// <summary>A slider for a number with two decimals. The number can also be typed.</summary>
public class FloatSlider : Field<float>
{
    [Field]
    private TextField _numText = null!;

    [Field]
    private Slider _slider = null!;

    public override float Value => _slider.Value;

    public void SetRange(float min, float max)
    {
        (_slider.Min, _slider.Max) = (min, max);
        _numText.Text = FormatValue(_slider.Value);
    }

    protected override void OnCreated()
    {
        _numText.Text = FormatValue(_slider.Min);
        _numText.EditEnded += _ => OnNumTextEndEdit(_numText.Text);
        _slider.Value = _slider.Min;
        // Subscribed last, so that setting the start value above doesn't reach ValueChanged.
        _slider.Changed += OnSliderValueChanged;
    }

    public static string FormatValue(float value) => value.ToString("0.00", CultureInfo.InvariantCulture);

    protected override void ApplyValue(float value) => _slider.Value = value;

    protected virtual void OnSliderValueChanged(float position)
    {
        _numText.Text = FormatValue(position);
        base.ApplyValue(position);
    }

    private void OnNumTextEndEdit(string text)
    {
        // Many players type a comma as decimal separator.
        if (float.TryParse(text.Replace(',', '.'), CultureInfo.InvariantCulture, out var number) && float.IsFinite(number))
            _slider.Value = number;
        // Runs for rejected input too: "abc" is replaced by the slider's number, while "1,5"
        // becomes "1.50" if that is in range.
        _numText.Text = FormatValue(_slider.Value);
    }
}
