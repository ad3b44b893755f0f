namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The recoil pattern of continuous fire. It is always the same, so that players can learn it. The progress along the pattern is 1 after a
/// full magazine. Longer fire repeats the part from 1 to 2.
/// </summary>
public sealed class RecoilParameters
{
    /// <summary>The deviation, in degrees to the side and upwards, for a pattern value of 1.</summary>
    public float horizontalRange;

    /// <summary>How far long fire raises the aim, in degrees.</summary>
    public float verticalRange;

    /// <summary>The pattern by progress, upwards and to the side.</summary>
    public Curve xAxisDeviation = new();
    public Curve yAxisDeviation = new();

    /// <summary>How the progress of a shot is reached over time, while the gun rises.</summary>
    public Curve recoilAccelerationCurve = new();

    /// <summary>The factor for the time in which the gun returns to rest, by progress.</summary>
    public Curve fallbackDurationCurve = new();

    /// <summary>The longest time in which the gun returns to rest, in seconds.</summary>
    public float maxFallbackDuration;

    /// <summary>The random spread from long fire by progress, in degrees.</summary>
    public Curve relativeDispertionCurve = new();

    /// <summary>The fraction of the recoil that also moves the view.</summary>
    public float cameraDeviationCoeff = 0.4f;

    /// <summary>The largest movement of the gun by one shot, in degrees.</summary>
    public float maxApproachSpeed = 2;

    /// <summary>
    /// How long the gun rises after a shot, in seconds. If it is longer than the time between two shots, some recoil is lost.
    /// </summary>
    public float recoilAccelDuration;

    /// <summary>The progress that one shot adds.</summary>
    public float recoilAccelStep;

    /// <summary>The remaining recoil, from 1 to 0, while the gun returns to rest.</summary>
    public Curve progressFallbackCurve = new();
}
