/*
 * Couples a slider with a text box. Values set by code and moves of the slider end in
 * OnSliderValueChanged, which writes the text and stores the integer; typed numbers get there by
 * moving the slider.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>A slider for an integer. The number can also be typed; it is limited to the slider's range.</summary>
public class IntSlider : Field<int>
{
    [Field]
    private TextField _numText = null!;

    [Field]
    private Slider _slider = null!;

    protected override void OnCreated()
    {
        _numText.Text = "";
        _numText.EditEnded += _ => OnNumTextEndEdit(_numText.Text);
        _slider.Value = _slider.Min;
        _slider.Changed += OnSliderValueChanged;
    }

    protected override void ApplyValue(int value)
    {
        // A slider that is already at this position would not report a change, so the handler is
        // called directly and ValueChanged runs for an equal value too.
        if (Maths.Approximately(_slider.Value, value))
            OnSliderValueChanged(value);
        else
            _slider.Value = value;
    }

    protected virtual void OnSliderValueChanged(float position)
    {
        // The cast drops the fraction: 2.7 gives 2.
        _numText.Text = ((int)position).ToString();
        base.ApplyValue((int)position);
    }

    private void OnNumTextEndEdit(string text)
    {
        if (int.TryParse(text, out var number))
            _slider.Value = number;
        _numText.Text = ((int)_slider.Value).ToString();
    }
}
