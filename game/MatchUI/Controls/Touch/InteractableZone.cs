namespace Korvanth.Vashmere.Controls;

/// <summary>A part of the screen that reacts to a finger. Derived classes define what it does.</summary>
public class InteractableZone : Component
{
    /// <summary>Zones on higher layers get fingers first.</summary>
    [Field]
    public int layer;

    /// <summary>Whether zones on lower layers cannot get the same finger.</summary>
    [Field]
    public bool blockTouch = true;

    /// <summary>Whether the touch ends when the finger leaves the zone.</summary>
    [Field]
    public bool areaActiveOnly = true;

    /// <summary>Whether taking a finger makes other zones prefer another one.</summary>
    [Field]
    public bool affectTouch = true;

    /// <summary>Whether the zone can exchange its finger for a better one.</summary>
    [Field]
    public bool multitouchSupport;

    [Field]
    public int maxTouchRank = 10;

    [Field]
    public CanvasRect interactiveZone = null!;

    private static readonly Log _log = Log.GetLogger(nameof(InteractableZone));

    private TouchPoint? _currentTouch;
    private int _currentRank;

    public bool IsEnabled { get; private set; } = true;
    public bool HasTouch => _currentTouch != null;
    public TouchPoint? CurrentTouch => _currentTouch;

    /// <summary>The current finger, or -1.</summary>
    public int ActiveTouchId { get; private set; } = -1;
    public int RankLimit => HasTouch ? _currentRank : int.MaxValue;

    /// <summary>How far the finger has moved since the touch began, as a fraction of the screen.</summary>
    public Vector2 Travel
    {
        get
        {
            if (_currentTouch == null || StartTouch == null)
                return Vector2.Zero;
            var way = _currentTouch.GetViewportOffset() - StartTouch.GetViewportOffset();
            return new(way.X, way.Y);
        }
    }

    /// <summary>The state of the finger when the touch began.</summary>
    protected TouchPoint? StartTouch { get; private set; }

    /// <summary>The rectangle of the controls, or null before the first touch.</summary>
    protected CanvasRect? AreaRect { get; private set; }

    protected override void OnCreated()
    {
        if (interactiveZone == null)
            _log.Error("No Rect Transform component found", this);
    }

    public void SetEnabled(bool enabled)
    {
        IsEnabled = enabled;
        if (!enabled)
            ReleaseTouch();
    }

    public bool Contains(TouchPoint touch)
    {
        var (from, to) = Corners(interactiveZone, touch.area);
        var at = touch.GetAreaOffset();
        return at.X >= from.X && at.X <= to.X && at.Y >= from.Y && at.Y <= to.Y;
    }

    /// <summary>Returns the lower left and the upper right corner in units of the area.</summary>
    protected static (Vector3 From, Vector3 To) Corners(CanvasRect rect, CanvasRect area)
    {
        var corners = rect.WorldCorners;
        return (area.InverseTransformPoint(corners[0]), area.InverseTransformPoint(corners[2]));
    }

    internal void BeginTouch(TouchPoint touch)
    {
        Assign(touch);
        StartTouch = touch.Clone();
        OnTouchBegan(touch);
    }

    internal void SwitchTouch(TouchPoint touch)
    {
        OnTouchSwitched(touch);
        Assign(touch);
    }

    internal void UpdateTouch(TouchPoint touch)
    {
        Take(touch);
        if (!touch.IsOver && (!areaActiveOnly || Contains(touch)))
            OnTouchMoved(touch);
        else
            ReleaseTouch();
    }

    internal void ReleaseTouch()
    {
        if (_currentTouch == null)
            return;
        OnTouchEnded(_currentTouch);
        _currentTouch = null;
        ActiveTouchId = -1;
    }

    private void Assign(TouchPoint touch)
    {
        Take(touch);
        (AreaRect, ActiveTouchId) = (touch.area, touch.id);
    }

    private void Take(TouchPoint touch)
    {
        _currentTouch = touch;
        if (affectTouch)
            touch.rank++;
        touch.blocked = blockTouch;
        _currentRank = touch.rank;
    }

    protected virtual void OnTouchBegan(TouchPoint touch) { }

    /// <summary>Called when another finger replaces the current one. The end of the first touch is not reported.</summary>
    protected virtual void OnTouchSwitched(TouchPoint touch) { }

    /// <summary>Called every frame during a touch, even if the finger does not move.</summary>
    protected virtual void OnTouchMoved(TouchPoint touch) { }

    protected virtual void OnTouchEnded(TouchPoint touch) { }
}
