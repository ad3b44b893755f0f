/*
 * Matches the fingers of each frame with known touches and offers them to the registered zones,
 * highest layer first. ProcessFrame gathers the touches, clears their rank and blocked marks, and
 * lets each enabled zone take, keep, exchange or release one. A zone that takes a touch sets these
 * marks, which help decide whether the zones after it may take it too. Setup needs
 * interactiveArea, because each new touch carries it.
 */
namespace Korvanth.Vashmere.Controls;

/// <summary>Assigns fingers to zones, starting with the highest layer. A zone only gets touches that begin on it.</summary>
public sealed class TouchHandler : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(TouchHandler));
    private static readonly PerApp<TouchHandler?> _instance = new();

    [Field]
    public CanvasRect interactiveArea = null!;

    private readonly List<InteractableZone> _zones = [];
    private readonly List<TouchPoint> _newTouches = [];
    private List<TouchPoint> _touches = [];
    private List<TouchPoint> _next = [];
    private TouchPoint? _mouseTouch;
    private int _nextTouchId;

    /// <summary>The instance that was created last.</summary>
    public static TouchHandler? Instance => _instance.Value;

    public void Setup()
    {
        if (interactiveArea == null)
        {
            _log.Error("No InteractiveArea assigned", this);
            return;
        }
        _instance.Value = this;
        SortZones();
    }

    protected override void OnDestroyed()
    {
        // A newer handler may have replaced this one, and its entry must stay.
        if (_instance.Value == this)
            _instance.Value = null;
    }

    public void RegisterZone(InteractableZone zone)
    {
        _zones.Add(zone);
        SortZones();
    }

    /// <summary>
    /// Zones on the same layer have no guaranteed order, since List.Sort is not stable.
    /// </summary>
    private void SortZones() => _zones.Sort(static (a, b) => b.layer.CompareTo(a.layer));

    public TouchPoint? FindTouch(int id) => _touches.Find(touch => touch.id == id);

    /// <summary>Call this once a frame, before the zones are read.</summary>
    public void ProcessFrame()
    {
        GatherTouches();
        // A touch callback must not register a zone, because changing the list during this loop
        // throws an exception.
        foreach (var zone in _zones)
            if (zone.IsEnabled)
                if (zone.multitouchSupport)
                    OfferBest(zone);
                else
                    OfferFirst(zone);
        // Ended touches stay until here so that the zones can see the end. Left in the list, one
        // would be matched again if its finger number were reused.
        _touches.RemoveAll(static touch => touch.IsOver);
    }

    private void GatherTouches()
    {
        _next.Clear();
        _newTouches.Clear();
        foreach (var finger in Input.Touches)
        {
            var touch = _touches.Find(known => known.fingerId == finger.Finger) ?? Begin(finger.Finger);
            (touch.position, touch.phase) = (new(finger.Position, 0), (FingerPhase)finger.Phase);
            _next.Add(touch);
        }
        if (!Device.HasTouch)
            GatherMouse();
        (_touches, _next) = (_next, _touches);
        foreach (var touch in _touches)
            (touch.blocked, touch.rank) = (false, 0);
    }

    /// <summary>Treats the mouse as a finger if there is no touch.</summary>
    private void GatherMouse()
    {
        // A press starts a new touch, holding moves it, and lifting gives one last frame with
        // Ended before the touch is dropped.
        if (Input.MouseDown(0))
            _mouseTouch = Begin(fingerId: -1);
        else if (_mouseTouch != null && (Input.MouseHeld(0) || Input.MouseUp(0)))
            _mouseTouch.phase = Input.MouseUp(0) ? FingerPhase.Ended : FingerPhase.Moved;
        else
            _mouseTouch = null;
        if (_mouseTouch == null)
            return;
        _mouseTouch.position = new(Input.Pointer, 0);
        _next.Add(_mouseTouch);
    }

    private TouchPoint Begin(int fingerId)
    {
        var touch = new TouchPoint
        {
            fingerId = fingerId,
            id = _nextTouchId++,
            startTime = Time.Now,
            area = interactiveArea,
        };
        _newTouches.Add(touch);
        return touch;
    }

    private void OfferFirst(InteractableZone zone)
    {
        if (zone.HasTouch)
        {
            // A finger missing from this frame's input has no touch to find, so the zone's touch
            // is ended here.
            if (FindTouch(zone.ActiveTouchId) is { } held)
                zone.UpdateTouch(held);
            else
                zone.ReleaseTouch();
            return;
        }
        foreach (var touch in _newTouches)
            if (!touch.blocked && touch.rank <= zone.maxTouchRank && zone.Contains(touch))
            {
                zone.BeginTouch(touch);
                return;
            }
    }

    /// <summary>Exchanges a zone's finger for one that fewer other zones use.</summary>
    private void OfferBest(InteractableZone zone)
    {
        TouchPoint? best = null;
        // With affectTouch set, the zone's own claim counts in RankLimit. If it alone holds a
        // touch, the limit is 1, so an unclaimed new touch of rank 0 replaces it, but one that a
        // zone before it raised to rank 1 does not.
        foreach (var touch in _newTouches)
            if (!touch.blocked && touch.rank < (best?.rank ?? zone.RankLimit) && zone.Contains(touch))
                best = touch;
        if (best != null)
        {
            if (zone.HasTouch)
                zone.SwitchTouch(best);
            else
                zone.BeginTouch(best);
            return;
        }
        if (!zone.HasTouch)
            return;
        // Once the held touch is over or gone, an unblocked touch that is now in the zone can take
        // over, even one that began elsewhere.
        if (FindTouch(zone.ActiveTouchId) is { IsOver: false } held)
            zone.UpdateTouch(held);
        else if (_touches.Find(touch => !touch.blocked && !touch.IsOver && zone.Contains(touch)) is { } other)
            zone.SwitchTouch(other);
        else
            zone.ReleaseTouch();
    }
}
