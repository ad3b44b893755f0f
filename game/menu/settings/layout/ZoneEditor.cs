using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The height at which moving ends and firing begins, as a part of the screen's height.</summary>
public sealed class ZoneEditor : Field<float>
{
    [Field]
    private SceneObject _zoneLabel = null!;

    [Field]
    private ZoneEditorControl _zoneEditorControl = null!;

    [Field]
    private CanvasRect _horizontalLine = null!;

    public bool IsEnabled { get; private set; }

    public ZoneEditorControl Control => _zoneEditorControl;

    protected override void OnCreated()
    {
        _zoneEditorControl.Dragged = y => SetValue(y / Screen.Height);
        _zoneEditorControl.Hide();
    }

    public void SetZoneEnabled(bool enabled)
    {
        IsEnabled = enabled;
        _zoneLabel.SetActive(enabled);
        _horizontalLine.SceneObject.SetActive(enabled);
        // It comes back with a value.
        _zoneEditorControl.Hide();
    }

    /// <summary>One out of reach changes nothing.</summary>
    protected override void ApplyValue(float value)
    {
        if (value is < ControlsSettings.MinZoneValue or > ControlsSettings.MaxZoneValue)
            return;
        base.ApplyValue(value);
        _horizontalLine.AnchorMin = _horizontalLine.AnchorMin with { Y = value };
        _horizontalLine.AnchorMax = _horizontalLine.AnchorMax with { Y = value };
        _zoneEditorControl.SetY(Screen.Height * value);
        _zoneEditorControl.Show();
    }
}

/// <summary>The knob on the line between the two zones.</summary>
public sealed class ZoneEditorControl : View, IPointerDown, IDrag
{
    public Action? Pressed { get; set; }

    /// <summary>Gets the pointer's height.</summary>
    public Action<float>? Dragged { get; set; }

    public void OnPointerDown(PointerEvent e) => Pressed?.Invoke();

    public void OnDrag(PointerEvent e) => Dragged?.Invoke(e.Position.Y);

    public void SetY(float y) => Transform.Position = Transform.Position with { Y = y };
}
