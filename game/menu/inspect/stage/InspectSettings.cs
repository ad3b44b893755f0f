namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>How inspected items turn.</summary>
public sealed class InspectSettings : DataAsset
{
    /// <summary>Degrees a second, over the speed of the swipe.</summary>
    [Field]
    private Curve _rotationYSpeedCurve = new();

    /// <summary>Degrees of tilt, over how far the swipe has gone up or down, in shares of the screen.</summary>
    [Field]
    private Curve _rotationXDeviationCurve = new();

    /// <summary>Degrees a second with which an item appears.</summary>
    [Field]
    private float _initYAngleSpeed;

    [Field]
    private float _initYAngle;

    public Curve RotationYSpeedCurve => _rotationYSpeedCurve;
    public Curve RotationXDeviationCurve => _rotationXDeviationCurve;
    public float InitYAngleSpeed => _initYAngleSpeed;
    public float InitYAngle => _initYAngle;
}
