namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Settings for turning inspected items.</summary>
public sealed class InspectSettings : DataAsset
{
    /// <summary>The item's turning speed in degrees per second, depending on the speed of the swipe.</summary>
    [Field]
    private Curve _rotationYSpeedCurve = new();

    /// <summary>The item's tilt in degrees, depending on the vertical length of the swipe. A length of 1 is the whole screen.</summary>
    [Field]
    private Curve _rotationXDeviationCurve = new();

    /// <summary>The turning speed when the item appears, in degrees per second.</summary>
    [Field]
    private float _initYAngleSpeed;

    [Field]
    private float _initYAngle;

    public Curve RotationYSpeedCurve => _rotationYSpeedCurve;
    public Curve RotationXDeviationCurve => _rotationXDeviationCurve;
    public float InitYAngleSpeed => _initYAngleSpeed;
    public float InitYAngle => _initYAngle;
}
