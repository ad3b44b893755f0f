/*
 * Edits the colour code in Current through a picker and a code field that are kept in step. A
 * colour from either ends in OnPickerColorChanged, which stores it, redraws the crosshair and
 * marks the change. OnOpen attaches the handlers and OnClose removes them.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.UI.ColorFields;

namespace Korvanth.Vashmere.Settings;

/// <summary>Lets the player choose the crosshair's colour, with a colour picker or as a hexadecimal code.</summary>
public sealed class CrosshairColorEditor : SettingsEditorController<CrosshairColorEditor, CrosshairSettings>
{
    [Field]
    private ColorPicker _colorPicker = null!;

    [Field]
    private ColorHexField _hexField = null!;

    [Field]
    private Crosshair _crosshair = null!;

    protected override CrosshairSettings Clone(CrosshairSettings value) => value.Clone();

    protected override void OnOpen()
    {
        base.OnOpen();
        _colorPicker.SetValue(ParseColor());
        _colorPicker.ValueChanged = OnPickerColorChanged;
        _crosshair.ApplySettings(Current);
        _hexField.ShowCode(ParseColor());
        // A typed code goes to the picker, not straight to Current, so both inputs share one path
        // for storing.
        _hexField.ValueChanged = _colorPicker.SetValue;
    }

    protected override void OnClose()
    {
        _colorPicker.ValueChanged = null;
        _hexField.ValueChanged = null;
    }

    /// <summary>
    /// Falls back to the default colour if the stored code can't be parsed, and throws if that
    /// fails too.
    /// </summary>
    private Color ParseColor() =>
        CrosshairSettings.TryParseColor(Current.HexCode, out var color)
        || CrosshairSettings.TryParseColor(CrosshairSettings.DefaultCrosshairColor, out color)
            ? color
            : throw new FormatException($"Can't parse {Current.HexCode} and {CrosshairSettings.DefaultCrosshairColor}");

    private void OnPickerColorChanged(Color color)
    {
        Current.HexCode = color.ToString();
        _crosshair.ApplySettings(Current);
        _hexField.ShowCode(color);
        MarkChanged();
    }

    protected override void Refresh()
    {
        _colorPicker.SetValue(ParseColor());
        _crosshair.ApplySettings(Current);
        _hexField.ShowCode(ParseColor());
        // Comes last, because the picker's handler may still be attached above and could mark a
        // change.
        SetHasChanges(false);
    }
}
