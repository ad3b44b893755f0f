using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>Lets the player move the line between the zones for moving and firing. The value is a part of the screen's height.</summary>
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
        // ApplyValue shows it again.
        _zoneEditorControl.Hide();
    }

    /// <summary>Moves the line. A value outside of the allowed range is ignored.</summary>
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

/// <summary>The handle with which the player drags the line.</summary>
public sealed class ZoneEditorControl : View, IPointerDown, IDrag
{
    public Action? Pressed { get; set; }

    /// <summary>Receives the vertical position of the pointer.</summary>
    public Action<float>? Dragged { get; set; }

    public void OnPointerDown(PointerEvent e) => Pressed?.Invoke();

    public void OnDrag(PointerEvent e) => Dragged?.Invoke(e.Position.Y);

    public void SetY(float y) => Transform.Position = Transform.Position with { Y = y };
}
