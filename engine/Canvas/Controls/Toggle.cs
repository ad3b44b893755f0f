namespace Korvanth.Engine;

/// <summary>A switch.</summary>
public class Toggle : Control, IPointerClick
{
    private bool _value;

    /// <summary>The displayed position from 0 (off) to 1 (on), during the animation.</summary>
    private float _shown = -1;
    private float _margin;

    /// <summary>Called after every change, also by code.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Only visible while it is on.</summary>
    public CanvasGroup[] Marks = [];

    /// <summary>At the left end of its parent for off, at the right end for on.</summary>
    public CanvasRect? Knob;

    [Field]
    public bool Value
    {
        get => _value;
        set
        {
            if (SetSilently(value))
                Changed?.Invoke(value);
        }
    }

    /// <summary>Returns false if the value is already set.</summary>
    public bool SetSilently(bool value)
    {
        if (_value == value)
            return false;
        _value = value;
        return true;
    }

    internal override void Attach()
    {
        base.Attach();
        if (_shown < 0 && Knob != null)
            _margin = Knob.AnchoredPosition.X;
        Show(_value ? 1 : 0);
    }

    internal override void Refresh()
    {
        base.Refresh();
        float aim = _value ? 1 : 0;
        if (_shown != aim)
            Show(Math.Clamp(_shown + MathF.Sign(aim - _shown) * Time.UnscaledDelta / MathF.Max(FadeDuration, 1e-3f), 0, 1));
    }

    private void Show(float part)
    {
        _shown = part;
        foreach (var mark in Marks)
            mark.Alpha = part;
        if (Knob == null)
            return;
        float eased = part * part * (3 - 2 * part);
        (Knob.AnchorMin, Knob.AnchorMax) = (new(eased, 0.5f), new(eased, 0.5f));
        Knob.Pivot = new(eased, 0.5f);
        Knob.AnchoredPosition = new(_margin * (1 - 2 * eased), 0);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (TakesClick)
            Value = !_value;
    }
}
