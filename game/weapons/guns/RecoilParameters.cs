namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The recoil pattern of continuous fire. It is always the same, so that players can learn it. The progress along the pattern is 1 after a
/// full magazine. Longer fire repeats the part from 1 to 2.
/// </summary>
public sealed class RecoilParameters
{
    /// <summary>The horizontal recoil in degrees at a pattern value of 1.</summary>
    public float horizontalRange;

    /// <summary>The vertical recoil in degrees at a pattern value of 1.</summary>
    public float verticalRange;

    /// <summary>The vertical and the horizontal pattern over the progress.</summary>
    public Curve xAxisDeviation = new();
    public Curve yAxisDeviation = new();

    /// <summary>How the gun rises after a shot, over the duration of the rise.</summary>
    public Curve recoilAccelerationCurve = new();

    /// <summary>The factor for the duration of the return, over the progress.</summary>
    public Curve fallbackDurationCurve = new();

    /// <summary>In seconds.</summary>
    public float maxFallbackDuration;

    /// <summary>The random spread in degrees over the progress.</summary>
    public Curve relativeDispertionCurve = new();

    /// <summary>The share of the recoil that moves the view.</summary>
    public float cameraDeviationCoeff = 0.4f;

    /// <summary>The most degrees by which one shot can move the gun.</summary>
    public float maxApproachSpeed = 2;

    /// <summary>
    /// Seconds in which the gun rises after a shot. If this is longer than the time between two shots, part of the recoil is lost.
    /// </summary>
    public float recoilAccelDuration;

    /// <summary>The progress of one shot.</summary>
    public float recoilAccelStep;

    /// <summary>The remaining recoil, from 1 to 0, over the duration of the return.</summary>
    public Curve progressFallbackCurve = new();
}
