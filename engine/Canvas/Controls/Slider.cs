namespace Korvanth.Engine;

/// <summary>A slider. It rounds values and keeps them within its limits.</summary>
public class Slider : Control, IDrag
{
    private float _min,
        _max = 1,
        _value,
        _asked;
    private bool _whole;

    /// <summary>Called after every change, also by code.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>The slider is vertical instead of horizontal.</summary>
    public bool Upright;

    /// <summary>The part between the beginning and the knob.</summary>
    public CanvasRect? Fill;

    /// <summary>The knob. Its parent is the line on which it moves.</summary>
    public CanvasRect? Knob;

    [Field]
    public float Min
    {
        get => _min;
        set
        {
            _min = value;
            Value = Wanted;
        }
    }

    [Field]
    public float Max
    {
        get => _max;
        set
        {
            _max = value;
            Value = Wanted;
        }
    }

    /// <summary>Only allows whole numbers.</summary>
    [Field]
    public bool Whole
    {
        get => _whole;
        set
        {
            _whole = value;
            Value = Wanted;
        }
    }

    [Field]
    public float Value
    {
        get => _value;
        set
        {
            if (SetSilently(value))
                Changed?.Invoke(_value);
        }
    }

    // While content is loaded, the value may be set before the limits.
    private float Wanted => IsCreated ? _value : _asked;

    /// <summary>Returns false if the value is already set.</summary>
    public bool SetSilently(float value)
    {
        _asked = value;
        value = Math.Clamp(_whole ? MathF.Round(value) : value, _min, Math.Max(_min, _max));
        if (float.IsNaN(value) || value == _value)
            return false;
        _value = value;
        ShowValue();
        return true;
    }

    internal override void Attach()
    {
        base.Attach();
        ShowValue();
    }

    private void ShowValue()
    {
        float part = _max > _min ? (_value - _min) / (_max - _min) : 0;
        if (Fill != null)
            Fill.AnchorMax = At(Fill.AnchorMax, part);
        if (Knob != null)
            (Knob.AnchorMin, Knob.AnchorMax) = (At(Knob.AnchorMin, part), At(Knob.AnchorMax, part));
    }

    private Vector2 At(Vector2 anchor, float part) => Upright ? anchor with { Y = part } : anchor with { X = part };

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    public void OnDrag(PointerEvent e) => Follow(e);

    private void Follow(PointerEvent e)
    {
        if (!IsInteractable)
            return;
        var line = Knob.IfAlive()?.Parent as CanvasRect ?? CanvasRect;
        line.ScreenToLocal(e.Position, out var at);
        var rect = line.Rect;
        float part = Upright ? (at.Y - rect.Bottom) / rect.Height : (at.X - rect.Left) / rect.Width;
        if (float.IsFinite(part))
            Value = _min + (_max - _min) * Math.Clamp(part, 0, 1);
    }
}
