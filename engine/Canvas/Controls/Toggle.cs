namespace Korvanth.Engine;

/// <summary>On or off.</summary>
public class Toggle : Control, IPointerClick
{
    private bool _value;

    /// <summary>Every real change, also by code.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Seen only while it is on.</summary>
    public Graphic? Mark;

    /// <summary>Stands at the left end of its parent while off, at the right one while on.</summary>
    public CanvasRect? Knob;

    [Field]
    public bool Value
    {
        get => _value;
        set
        {
            if (!SetSilently(value))
                return;
            Changed?.Invoke(value);
        }
    }

    /// <summary>False when it stood there already.</summary>
    public bool SetSilently(bool value)
    {
        if (_value == value)
            return false;
        _value = value;
        ShowValue(false);
        return true;
    }

    internal override void Attach()
    {
        base.Attach();
        ShowValue(true);
    }

    private void ShowValue(bool instant)
    {
        Mark.IfAlive()?.CrossFadeColor(_value ? Color.White : Color.Clear, instant ? 0 : FadeDuration);
        if (Knob == null)
            return;
        float margin = MathF.Abs(Knob.AnchoredPosition.X);
        var end = new Vector2(_value ? 1 : 0, 0.5f);
        (Knob.AnchorMin, Knob.AnchorMax, Knob.Pivot) = (end, end, end);
        Knob.AnchoredPosition = new(_value ? -margin : margin, 0);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (IsInteractable)
            Value = !_value;
    }
}
