/*
 * Turns typed hex digits into a colour and shows the picker's colour as hex. While the player
 * edits, each text that forms a colour is sent to the picker through ColorSelected, and the
 * picker's answering SelectColor call is ignored. When editing ends, the field shows the last
 * valid text, or the text from before editing.
 */
using Korvanth.Vashmere.UI;
using Quillon.Utils;

namespace Quillon.ColorPicker;

/// <summary>
/// A text field for a hexadecimal colour. The picker updates while the player types, as soon as the text is a valid colour.
/// </summary>
public sealed class HexInput : Component
{
    [Field]
    private ColorPicker _colorPicker = null!;

    [Field]
    private UiInputField _input = null!;

    private string _hexBackup = "";
    private string _currentHex = "";

    public event Action<Color>? ColorSelected;

    protected override void OnCreated()
    {
        _input.Limit = _colorPicker.IsAlphaBeingUsed ? 8 : 6;
        // Completed checks only the length, so it relies on this filter for the digits.
        _input.Filter = sign => char.IsAsciiHexDigit(sign) ? sign : '\0';
        _input.InputSelected += () => _hexBackup = _input.Text;
        _input.Changed += OnInputValueChanged;
        _input.EditEnded += OnInputEndEdit;
    }

    public void SelectColor(Color color)
    {
        // Rewriting the text here would disturb the player's typing.
        if (_input.IsEditing)
            return;
        _currentHex = Colorist.ColorToHex(color);
        Show();
    }

    private void Show() => _input.Text = _currentHex.Length > _input.Limit ? _currentHex[.._input.Limit] : _currentHex;

    private void OnInputValueChanged(string text)
    {
        if (!_input.IsEditing || text.Length > 8)
            return;
        if (Completed(text) is not { } hex)
        {
            // If editing ends on an incomplete text, the colour from before editing returns.
            // Without alpha, shortening "FF8800" to "FF880" restores the backup here, while "FF8"
            // selects "FFFF88" at once.
            _currentHex = _hexBackup;
            return;
        }
        _currentHex = hex;
        ColorSelected?.Invoke(Colorist.HexToColor(hex));
    }

    /// <summary>Expands short forms such as "F80" to "FF8800". Returns null if the text is not a colour.</summary>
    private string? Completed(string text) =>
        text.Length switch
        {
            3 => Doubled(text) + GetAlpha("FF"),
            4 => Doubled(text[..3]) + GetAlpha(Doubled(text[3..])),
            6 => text + GetAlpha("FF"),
            8 => text,
            _ => null,
        };

    private static string Doubled(string digits) => string.Concat(digits.Select(digit => new string(digit, 2)));

    private string GetAlpha(string alpha) => _colorPicker.IsAlphaBeingUsed ? alpha : "";

    private void OnInputEndEdit(EditEnd how)
    {
        if (how == EditEnd.Escape)
            _currentHex = _hexBackup;
        // Also replaces a short form with its full one. The event below is raised even if the text
        // was not changed.
        Show();
        if (_currentHex != "")
            ColorSelected?.Invoke(Colorist.HexToColor(_currentHex));
    }
}
