namespace Korvanth.Vashmere.Controls;

/// <summary>The input of a selection wheel: the player touches it, slides towards an item and lifts the finger.</summary>
public sealed class ItemSelectArea : InteractableZone
{
    private const int None = -1;
    private const int Centre = 0;

    public event Action? Opened;

    /// <summary>Raised when the finger points to another slot. 0 is the centre.</summary>
    public event Action<int>? Highlighted;
    public event Action<int>? Selected;

    /// <summary>How far the finger must move, in units of the screen's area.</summary>
    [Field]
    public float TriggerRadius;

    /// <summary>The sectors. The first one that contains the direction is used.</summary>
    [Items]
    private List<Sector> sectors = [];

    private Vector3 _center;
    private int _lastSlot = None;

    /// <summary>A sector in degrees, clockwise from the top. If its end is smaller than its start, it includes the bottom.</summary>
    public sealed class Sector
    {
        public int SlotIndex;
        public int StartAngle;
        public int EndAngle;

        public bool Contains(float angle) =>
            StartAngle <= EndAngle ? angle > StartAngle && angle < EndAngle : angle > StartAngle || angle < EndAngle;
    }

    /// <summary>The slot that a tap selects.</summary>
    public int TapSlot { get; set; }

    protected override void OnTouchBegan(TouchPoint touch)
    {
        (_center, _lastSlot) = (touch.GetAreaOffset(), None);
        Opened?.Invoke();
    }

    protected override void OnTouchMoved(TouchPoint touch) => Track(touch, Highlighted, Centre);

    protected override void OnTouchEnded(TouchPoint touch)
    {
        _lastSlot = None;
        Track(touch, Selected, TapSlot);
        _lastSlot = None;
    }

    private void Track(TouchPoint touch, Action<int>? tell, int inCentre)
    {
        var way = touch.GetAreaOffset() - _center;
        if (way.Length() > TriggerRadius)
        {
            var angle = MathF.Atan2(way.X, way.Y) * Maths.RadToDeg;
            var found = sectors.Find(sector => sector.SlotIndex != _lastSlot && sector.Contains(angle));
            if (found == null)
                return;
            _lastSlot = found.SlotIndex;
            tell?.Invoke(found.SlotIndex);
        }
        else if (_lastSlot != Centre)
        {
            _lastSlot = Centre;
            tell?.Invoke(inCentre);
        }
    }
}
