/*
 * Turns one finger into a movement vector that TouchController reads through GetValue. A touch
 * sets _center and _touchPoint, both in units of the touch's area, and the value follows from
 * their distance relative to _radius. The sizes are measured at the first touch, since the touch
 * supplies the area to measure in, and again after SetJoystickType. Fixed keeps the base at its
 * resting place, Floating drags it after the finger, and other types leave it where the touch
 * began.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Controls;

/// <summary>The touch joystick that moves the player. Near its centre it does nothing, then the player walks, then runs.</summary>
public sealed class FloatingJoystick : InteractableZone, IHudComponent
{
    private const float WalkFrom = 0.4f;
    private const float RunFrom = 0.8f;

    [Field]
    private JoystickType type = JoystickType.FreeTouch;

    /// <summary>The area in which a touch must start.</summary>
    [Field]
    public CanvasRect touchTriggerArea = null!;

    /// <summary>The base. The range of the stick is half of its size.</summary>
    [Field]
    public CanvasRect joystickCurcleRect = null!;

    [Field]
    private CanvasRect joystickPointerRect = null!;

    private CanvasGroup _ownGroup = null!;
    private CanvasGroup _circleGroup = null!;
    private CanvasGroup _pointerGroup = null!;
    private float _radius;
    private Vector3 _triggerCenter;
    private float _triggerRadius;
    private Vector3 _restCenter;
    private Vector3 _center;
    private Vector3 _touchPoint;
    /// <summary>
    /// Set only for a touch that began inside touchTriggerArea. The moves and the end of other
    /// touches are ignored.
    /// </summary>
    private bool _isHeld;
    private bool _isMeasured;

    public void SetJoystickType(JoystickType joystickType) => (type, _isMeasured) = (joystickType, false);

    /// <summary>Returns the movement to the right and forwards.</summary>
    public Vector3 GetValue()
    {
        if (_radius <= 0.00001f)
            return Vector3.Zero;
        var way = _touchPoint - _center;
        // With a radius of 100, a finger 30 away gives 0, 50 away gives a length of 0.4, 90 away
        // gives 0.9 and 150 away gives 1.
        var share = Math.Min(1, way.Length() / _radius);
        return Maths.Normalize(way)
            * share switch
            {
                < WalkFrom => 0,
                < RunFrom => WalkFrom,
                _ => share,
            };
    }

    public void Initialize() => _ownGroup = this.GetOrAdd<CanvasGroup>();

    public void SetPlayer(PlayerController? player) => _ownGroup.Alpha = player != null && player.IsMine ? 1 : 0;

    public void UpdateView(PlayerController player) { }

    protected override void OnTouchBegan(TouchPoint touch)
    {
        if (!_isMeasured)
            Measure(touch.area);
        var place = touch.GetAreaOffset();
        var (from, to) = Corners(touchTriggerArea, touch.area);
        if (place.X < from.X || place.X > to.X || place.Y < from.Y || place.Y > to.Y)
            return;
        _isHeld = true;
        _center = type == JoystickType.Fixed ? _restCenter : place;
        _circleGroup.Alpha = _pointerGroup.Alpha = 1;
        OnTouchMoved(touch);
    }

    protected override void OnTouchMoved(TouchPoint touch)
    {
        if (!_isHeld)
            return;
        _touchPoint = touch.GetAreaOffset();
        if (type == JoystickType.Floating)
            Follow();
        // The pointer is drawn from GetValue, not from the finger, so it jumps between the steps
        // and stays within the base.
        Place(joystickPointerRect, _center + GetValue() * _radius, touch.area);
        Place(joystickCurcleRect, _center, touch.area);
    }

    protected override void OnTouchEnded(TouchPoint touch)
    {
        if (!_isHeld)
            return;
        _isHeld = false;
        _circleGroup.Alpha = type == JoystickType.Fixed ? 1 : 0;
        _pointerGroup.Alpha = 0;
        // Equal points give a share of 0, so GetValue reports no movement until the next touch.
        _center = _touchPoint = Vector3.Zero;
    }

    /// <summary>Moves the base when the finger leaves it, but keeps it near the centre of its area.</summary>
    private void Follow()
    {
        // A finger too far out for the base to reach pins the base to the rim of the trigger
        // circle, on the finger's side. With the trigger centre at 0, a trigger radius of 200 and
        // a base radius of 100, a finger at 350 puts the base at 200.
        var toTrigger = _triggerCenter - _touchPoint;
        if (toTrigger.Length() >= _triggerRadius + _radius)
        {
            _center = _triggerCenter - Maths.Normalize(toTrigger) * _triggerRadius;
            return;
        }
        // Otherwise the base is pulled just far enough for the finger to lie on its rim: with the
        // base at 100 and the finger at 250, the base moves to 150.
        var way = _touchPoint - _center;
        if (way.Length() > _radius)
            _center = _touchPoint - Maths.Normalize(way) * _radius;
        var off = _center - _triggerCenter;
        if (off.Length() > _triggerRadius)
            _center = _triggerCenter + Maths.Normalize(off) * _triggerRadius;
    }

    private void Measure(CanvasRect area)
    {
        _radius = Math.Min(joystickCurcleRect.Rect.Width, joystickCurcleRect.Rect.Height) * 0.5f;
        _triggerRadius = Math.Min(touchTriggerArea.Rect.Width, touchTriggerArea.Rect.Height) * 0.5f;
        _triggerCenter = Middle(touchTriggerArea, area);
        _restCenter = Middle(joystickCurcleRect, area);
        _circleGroup = joystickCurcleRect.GetOrAdd<CanvasGroup>();
        _pointerGroup = joystickPointerRect.GetOrAdd<CanvasGroup>();
        _circleGroup.Alpha = type == JoystickType.Fixed ? 1 : 0;
        _pointerGroup.Alpha = 0;
        joystickCurcleRect.SceneObject.SetActive(true);
        joystickPointerRect.SceneObject.SetActive(true);
        _isMeasured = true;
    }

    private static Vector3 Middle(CanvasRect rect, CanvasRect area)
    {
        var (from, to) = Corners(rect, area);
        return (from + to) / 2;
    }

    private static void Place(CanvasRect rect, Vector3 place, CanvasRect area) =>
        rect.LocalPosition = rect.Parent!.InverseTransformPoint(area.TransformPoint(place));
}
