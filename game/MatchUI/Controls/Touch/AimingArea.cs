namespace Korvanth.Vashmere.Controls;

/// <summary>Turns the view by dragging a finger. Faster movements turn it farther.</summary>
public sealed class AimingArea : InteractableZone
{
    private const float Smoothing = 20;

    /// <summary>The acceleration by the finger's speed, in heights of the area per second.</summary>
    [Field]
    private Curve accelerationCurve = new();

    [Field]
    private float accelerationMultiplier;

    [Field]
    private float accelerationBase = 1;

    /// <summary>The fraction of the acceleration for the horizontal axis. The vertical one has the rest.</summary>
    [Field]
    private float heightToWidthAccelerationRatio = 0.5f;

    [Field]
    private float referenceSensitivity = 1;

    private Vector3 _previousPosition;
    private Vector3 _currentPosition;
    private Vector2 _smoothedDelta;

    /// <summary>The acceleration that the player has set.</summary>
    public float Acceleration { get; set; } = 1;

    /// <summary>Returns the turn of the view to the right and up. Each call moves one step closer to the finger.</summary>
    public Vector2 GetLookDelta()
    {
        // Without elapsed time there is no speed.
        if (AreaRect == null || Time.Delta <= 0)
            return AreaRect == null ? Vector2.Zero : _smoothedDelta;
        var moved = (_currentPosition - _previousPosition) / AreaRect.Rect.Height;
        var target = new Vector2(
            heightToWidthAccelerationRatio * Accelerate(moved.X),
            (1 - heightToWidthAccelerationRatio) * Accelerate(moved.Y)
        );
        return _smoothedDelta = Vector2.Lerp(_smoothedDelta, target, Math.Min(1, Time.Delta * Smoothing));
    }

    private float Accelerate(float moved)
    {
        var curve = accelerationCurve.Evaluate(Math.Abs(moved) / Time.Delta);
        return moved * referenceSensitivity * (accelerationBase + curve * accelerationMultiplier * Acceleration);
    }

    protected override void OnTouchBegan(TouchPoint touch) => _previousPosition = _currentPosition = touch.GetAreaOffset();

    protected override void OnTouchSwitched(TouchPoint touch) => OnTouchBegan(touch);

    protected override void OnTouchMoved(TouchPoint touch) =>
        (_previousPosition, _currentPosition) = (_currentPosition, touch.GetAreaOffset());

    protected override void OnTouchEnded(TouchPoint touch) => _previousPosition = _currentPosition = Vector3.Zero;
}
