/*
 * Edits the shape values in Current with sliders, a toggle and a pair of buttons, and previews
 * them on a crosshair. Initialize sets the ranges and choices once. While the editor is open, each
 * input writes its value to Current and calls MarkChanged, which also redraws the preview through
 * ShowCurrent. OnClose removes the handlers that OnOpen attached.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>Lets the player change the crosshair's shape, which is a dot with four lines around it.</summary>
public sealed class CrosshairTypeEditor : SettingsEditorController<CrosshairTypeEditor, CrosshairSettings>
{
    [Field]
    private FloatSlider _pointSizeField = null!;

    [Field]
    private Toggle _lineToggle = null!;

    [Field]
    private FloatSlider _lineThicknessField = null!;

    [Field]
    private FloatSlider _lineLengthField = null!;

    [Field]
    private FloatSlider _lineOffsetField = null!;

    [Field]
    private BooleanButtonGroup _dynamicField = null!;

    [Field]
    private Crosshair _crosshair = null!;

    /// <summary>The settings that are hidden while the lines are turned off.</summary>
    [Field]
    private SceneObject[] _lineRows = [];

    public override void Initialize()
    {
        base.Initialize();
        _pointSizeField.SetRange(CrosshairSettings.PointSizeMinValue, CrosshairSettings.PointSizeMaxValue);
        _lineThicknessField.SetRange(CrosshairSettings.LineThicknessMinValue, CrosshairSettings.LineThicknessMaxValue);
        _lineLengthField.SetRange(CrosshairSettings.LineLengthMinValue, CrosshairSettings.LineLengthMaxValue);
        _lineOffsetField.SetRange(CrosshairSettings.LineOffsetMinValue, CrosshairSettings.LineOffsetMaxValue);
        _dynamicField.SetFormatter(isDynamic => Texts.Get(isDynamic ? "CrosshairSettings/TypeDynamic" : "CrosshairSettings/TypeStatic"));
        _dynamicField.SetModels([true, false]);
    }

    protected override CrosshairSettings Clone(CrosshairSettings value) => value.Clone();

    protected override void OnOpen()
    {
        base.OnOpen();
        // Fills the fields before the handlers below are attached, so that showing the stored
        // values does not count as a change by the player.
        Refresh();
        SetHasChanges(false);
        Listen(_pointSizeField, value => Current.PointSize = value);
        Listen(_lineThicknessField, value => Current.LineThickness = value);
        Listen(_lineLengthField, value => Current.LineLength = value);
        Listen(_lineOffsetField, value => Current.LineOffset = value);
        Listen(_dynamicField, value => Current.IsDynamic = value);
        _lineToggle.Changed = value =>
        {
            Current.LineEnabled = value;
            MarkChanged();
        };
    }

    /// <summary>
    /// Stores first and marks second, because MarkChanged redraws the preview from Current and
    /// would otherwise show the old value.
    /// </summary>
    private void Listen<T>(Field<T> field, Action<T> store) =>
        field.ValueChanged = value =>
        {
            store(value);
            MarkChanged();
        };

    protected override void OnClose()
    {
        foreach (var field in (FloatSlider[])[_pointSizeField, _lineThicknessField, _lineLengthField, _lineOffsetField])
            field.ValueChanged = null;
        _dynamicField.ValueChanged = null;
        _lineToggle.Changed = null;
    }

    protected override void Refresh()
    {
        // Setting a field changes Current, so read the values from a copy.
        var shown = Current.Clone();
        _pointSizeField.SetValue(shown.PointSize);
        _lineThicknessField.SetValue(shown.LineThickness);
        _lineLengthField.SetValue(shown.LineLength);
        _lineOffsetField.SetValue(shown.LineOffset);
        _dynamicField.SetValue(shown.IsDynamic);
        _lineToggle.Value = shown.LineEnabled;
        // Needed when no handlers are attached, as in OnOpen, because then setting the fields does
        // not redraw the preview.
        ShowCurrent();
    }

    /// <summary>
    /// Overridden so that any reported change also updates the preview and the line rows, without
    /// each handler doing it.
    /// </summary>
    public override void MarkChanged()
    {
        base.MarkChanged();
        ShowCurrent();
    }

    /// <summary>
    /// Turning the lines off hides their rows but leaves thickness, length and offset in Current,
    /// so they return when the lines are turned on again.
    /// </summary>
    private void ShowCurrent()
    {
        _crosshair.ApplySettings(Current);
        foreach (var row in _lineRows)
            row.SetActive(Current.LineEnabled);
    }
}
