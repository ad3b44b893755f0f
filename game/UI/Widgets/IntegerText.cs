using System.Globalization;

namespace Korvanth.Vashmere.Common;

/// <summary>Shows a number in the label of another object. It creates a new text only when the number changes.</summary>
public sealed class IntegerText : Component
{
    [Field]
    private Label _text = null!;

    private bool _hasValue;
    private int _value;

    public Label Text => _text;

    public void SetValue(int value)
    {
        if (_hasValue && value == _value)
            return;
        _value = value;
        _text.Text = value.ToString(CultureInfo.InvariantCulture);
        _hasValue = true;
    }

    public void Clear()
    {
        _hasValue = false;
        _text.Text = "";
    }
}
