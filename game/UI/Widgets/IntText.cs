using System.Globalization;

namespace Korvanth.Vashmere.Common;

/// <summary>A label for a number. It creates a new text only when the number changes.</summary>
public sealed class IntText : Label
{
    private int? _shownValue;

    public void SetValue(int value)
    {
        if (_shownValue == value)
            return;
        _shownValue = value;
        Text = value.ToString("N0", CultureInfo.InvariantCulture);
    }
}
