using System.Globalization;

namespace Korvanth.Vashmere.Common;

/// <summary>A text that shows a number, and is only written when the number changes.</summary>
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
