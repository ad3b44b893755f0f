namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Overrides the general settings for turning a single item.</summary>
public sealed class InventoryInspectParameters : Component
{
    /// <summary>The turning speed when the item appears, in degrees per second.</summary>
    [Field]
    private float _initAngleSpeed;

    [Field]
    private float _initAngle;

    /// <summary>A factor for the turning speed.</summary>
    [Field]
    private float _acceleration = 1;

    /// <summary>If true, the item only swings a little to both sides and never turns around.</summary>
    [Field]
    private bool _limitYAxis;

    /// <summary>The angle of the swing in degrees, depending on the length of the swipe. A length of 1 is the whole screen.</summary>
    [Field]
    private Curve _yAxisDeviation = new();

    public float InitAngleSpeed => _initAngleSpeed;
    public float InitAngle => _initAngle;
    public float Acceleration => _acceleration;
    public bool LimitYAxis => _limitYAxis;
    public Curve YAxisDeviation => _yAxisDeviation;
}
