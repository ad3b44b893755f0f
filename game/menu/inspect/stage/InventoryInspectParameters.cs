namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Makes a single item turn in its own way.</summary>
public sealed class InventoryInspectParameters : Component
{
    /// <summary>Degrees a second with which it appears.</summary>
    [Field]
    private float _initAngleSpeed;

    [Field]
    private float _initAngle;

    /// <summary>Multiplies what a swipe does.</summary>
    [Field]
    private float _acceleration = 1;

    /// <summary>It swings a little to both sides instead of spinning.</summary>
    [Field]
    private bool _limitYAxis;

    /// <summary>Degrees of that swing, over how far the swipe has gone, in shares of the screen.</summary>
    [Field]
    private Curve _yAxisDeviation = new();

    public float InitAngleSpeed => _initAngleSpeed;
    public float InitAngle => _initAngle;
    public float Acceleration => _acceleration;
    public bool LimitYAxis => _limitYAxis;
    public Curve YAxisDeviation => _yAxisDeviation;
}
