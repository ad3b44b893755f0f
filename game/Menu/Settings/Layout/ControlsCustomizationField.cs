using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>A slider above or below the control that it changes. It moves to the other side if there is not enough room.</summary>
public sealed class ControlsCustomizationField : Field<float>
{
    [Field]
    private Slider _slider = null!;

    [Field]
    private bool _isAbove;

    /// <summary>The distance between slider and control, in canvas units.</summary>
    [Field]
    private float _offset;

    private CanvasRect? _target;

    protected override void OnCreated()
    {
        _slider.Changed += base.ApplyValue;
        Hide();
    }

    public void AttachTo(CanvasRect rectTransform)
    {
        ArgumentNullException.ThrowIfNull(rectTransform);
        _target = rectTransform;
        Show();
        UpdatePosition();
    }

    public void Detach()
    {
        _target = null;
        ValueChanged = null;
        Hide();
    }

    public void UpdatePosition()
    {
        if (_target == null)
            return;
        var (own, parent) = (this.CanvasRect, (CanvasRect)Transform.Parent!);
        var corners = Array.ConvertAll(_target.WorldCorners, parent.InverseTransformPoint);
        var (room, size) = (parent.Rect, own.Rect.Size);
        var step = _offset + size.Y / 2;
        var (above, below) = (corners[1].Y + step, corners[0].Y - step);
        // On the other side there is already another slider, so leave room for it.
        var y =
            _isAbove && above + size.Y / 2 > room.Top ? below - size.Y - _offset
            : _isAbove ? above
            : below - size.Y / 2 < room.Bottom ? above + size.Y + _offset
            : below;
        var x = Math.Clamp((corners[0].X + corners[2].X) / 2, room.Left + size.X / 2, room.Right - size.X / 2);
        own.LocalPosition = new(x, y, 0);
    }

    protected override void ApplyValue(float value) => _slider.Value = value;

    public override float Value => _slider.Value;
}
