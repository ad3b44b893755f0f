namespace Korvanth.Vashmere.Settings;

/// <summary>Lets the player drag a control of the match. Positions are those of its centre, in pixels of the screen.</summary>
public sealed class ControlsCustomization : CanvasPart, IPointerDown, IDragStart, IDrag, IDragEnd
{
    private Graphic[] _graphics = [];
    private Vector2 _dragOffset;

    public Action<ControlsCustomization>? Selected { get; set; }
    public Action<ControlsCustomization>? Moved { get; set; }

    /// <summary>Limits a coordinate to the allowed range.</summary>
    public Func<ControlsCustomization, float, float>? ClampX { get; set; }
    public Func<ControlsCustomization, float, float>? ClampY { get; set; }

    public ControlElementType ElementType { get; set; }

    /// <summary>The player has not changed the control.</summary>
    public bool IsStandard { get; set; } = true;

    /// <summary>The opacity, from 0 to 1.</summary>
    public float Alpha { get; private set; } = 1;

    public Vector2 Middle
    {
        get
        {
            var corners = CanvasRect.WorldCorners;
            var middle = (corners[0] + corners[2]) / 2;
            return new(middle.X, middle.Y);
        }
        private set => Transform.Position += new Vector3(value - Middle, 0);
    }

    protected override void OnCreated()
    {
        _graphics = GetComponentsInChildren<Graphic>(inactive: true);
        // The parts of the control must not catch the pointer.
        foreach (var graphic in _graphics)
            graphic.TakesPointer = false;
        var surface = GetComponent<Graphic>();
        if (surface == null)
            (surface = AddComponent<Panel>()).Color = Color.Clear;
        surface.TakesPointer = true;
    }

    public void SetAlpha(float value)
    {
        (Alpha, IsStandard) = (value, false);
        foreach (var graphic in _graphics)
            graphic.CrossFadeColor(Color.White.WithAlpha(value), 0);
    }

    /// <summary>Moves the control back into the allowed range.</summary>
    public void Clamp() => MoveTo(Middle);

    public void OnPointerDown(PointerEvent e) => Selected?.Invoke(this);

    public void OnDragStart(PointerEvent e) => _dragOffset = Middle - e.Position;

    public void OnDrag(PointerEvent e)
    {
        MoveTo(e.Position + _dragOffset);
        Moved?.Invoke(this);
    }

    public void OnDragEnd(PointerEvent e) => _dragOffset = Vector2.Zero;

    private void MoveTo(Vector2 place)
    {
        var (before, next) = (Middle, new Vector2(ClampX?.Invoke(this, place.X) ?? place.X, ClampY?.Invoke(this, place.Y) ?? place.Y));
        if (next == before)
            return;
        Middle = next;
        IsStandard = false;
    }
}
