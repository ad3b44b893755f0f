using System.Globalization;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows a player's health as a number, a bar or both. Low health has another colour.</summary>
public class HpBar : View
{
    private const int MostCritical = 20;

    [Field]
    private Label? _text;

    [Field]
    private Image? _image;

    [Field]
    private Color _criticalColor = Color.White;

    [Field]
    private Color _normalColor = Color.White;

    private int _shownValue = -1;

    /// <summary>Whether the health is low. All views of health use this.</summary>
    public static bool IsCritical(int health) => health <= MostCritical;

    public void SetValue(int value, int max)
    {
        if (value == _shownValue)
            return;
        _shownValue = value;
        if (_text != null)
            _text.Text = value.ToString(CultureInfo.InvariantCulture);
        if (_image != null)
            _image.Fill = (float)value / max;
        Paint();
    }

    public void SetNormalColor(Color color)
    {
        _normalColor = color;
        Paint();
    }

    /// <summary>Returns the colour of the number.</summary>
    protected virtual Color GetTextColor(Color color, int value) => color;

    private Color GetColor(int value) => IsCritical(value) ? _criticalColor : _normalColor;

    private void Paint()
    {
        var color = GetColor(_shownValue);
        if (_text != null)
            _text.Color = GetTextColor(color, _shownValue);
        if (_image != null)
            (_image.Color, _image.Low) = (color, null);
    }
}
