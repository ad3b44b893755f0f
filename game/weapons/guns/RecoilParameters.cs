namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The pattern in which continuous fire moves a gun. It is the same every time, so that players can learn it. Progress counts along the
/// pattern: 1 is a whole magazine, and longer fire repeats the part from 1 to 2.
/// </summary>
public sealed class RecoilParameters
{
    /// <summary>Degrees to the side and upwards where the pattern is 1.</summary>
    public float horizontalRange;

    /// <summary>Degrees that long fire lifts the aim.</summary>
    public float verticalRange;

    /// <summary>The pattern, upwards and to the side, over progress.</summary>
    public Curve xAxisDeviation = new();
    public Curve yAxisDeviation = new();

    /// <summary>How a shot's share of progress is reached, while the gun rises.</summary>
    public Curve recoilAccelerationCurve = new();

    /// <summary>A factor for the time in which the gun sinks back, over progress.</summary>
    public Curve fallbackDurationCurve = new();

    /// <summary>Seconds.</summary>
    public float maxFallbackDuration;

    /// <summary>Degrees of chance that long fire adds, over progress.</summary>
    public Curve relativeDispertionCurve = new();

    /// <summary>The share of the recoil by which the view goes along.</summary>
    public float cameraDeviationCoeff = 0.4f;

    /// <summary>Degrees that one shot can move the gun.</summary>
    public float maxApproachSpeed = 2;

    /// <summary>Seconds after a shot in which the gun rises; longer than the time between two shots, recoil is lost.</summary>
    public float recoilAccelDuration;

    /// <summary>Progress by one shot.</summary>
    public float recoilAccelStep;

    /// <summary>What is left of the recoil, from 1 to 0, over the time in which the gun sinks back.</summary>
    public Curve progressFallbackCurve = new();
}
