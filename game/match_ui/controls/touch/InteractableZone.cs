namespace Korvanth.Vashmere.Controls;

/// <summary>A part of the screen that takes a finger and keeps it. What the finger means there is said by the subclass.</summary>
public class InteractableZone : Component
{
    /// <summary>Higher ones are asked first.</summary>
    [Field]
    public int layer;

    /// <summary>Lower zones cannot take the same finger.</summary>
    [Field]
    public bool blockTouch = true;

    /// <summary>A finger that leaves the zone is let go.</summary>
    [Field]
    public bool areaActiveOnly = true;

    /// <summary>Taking a finger makes it less wanted by others.</summary>
    [Field]
    public bool affectTouch = true;

    /// <summary>It may trade its finger for a better one.</summary>
    [Field]
    public bool multitouchSupport;

    [Field]
    public int maxTouchRank = 10;

    [Field]
    public CanvasRect interactiveZone = null!;

    private TouchPoint? _currentTouch;
    private int _currentRank;

    public bool IsEnabled { get; private set; } = true;
    public bool HasTouch => _currentTouch != null;

    /// <summary>-1 without a finger.</summary>
    public int ActiveTouchId { get; private set; } = -1;
    public int RankLimit => HasTouch ? _currentRank : int.MaxValue;

    /// <summary>How far the finger has gone since it came down here, in shares of the screen.</summary>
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

    /// <summary>As the finger was when it came down here.</summary>
    protected TouchPoint? StartTouch { get; private set; }

    /// <summary>Null before the first touch.</summary>
    protected CanvasRect? AreaRect { get; private set; }

    protected override void OnCreated()
    {
        if (interactiveZone == null)
            EngineLog.Error("No Rect Transform component found", this);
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

    /// <summary>The lower left and the upper right corner, in units of the area.</summary>
    protected static (Vector3 From, Vector3 To) Corners(CanvasRect rect, CanvasRect area)
    {
        var corners = rect.WorldCorners;
        return (area.InverseTransformPoint(corners[0]), area.InverseTransformPoint(corners[2]));
    }

    // ---- told by the handler ----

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

    // ---- what a finger means here ----

    protected virtual void OnTouchBegan(TouchPoint touch) { }

    /// <summary>Another finger takes over. The end of the first touch is not reported.</summary>
    protected virtual void OnTouchSwitched(TouchPoint touch) { }

    /// <summary>Each frame, also while it rests.</summary>
    protected virtual void OnTouchMoved(TouchPoint touch) { }

    protected virtual void OnTouchEnded(TouchPoint touch) { }
}
