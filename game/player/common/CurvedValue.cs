namespace Korvanth.Vashmere.Player;

/// <summary>A curve with a duration and a start time.</summary>
public sealed class CurvedValue
{
    public Curve? curve;

    /// <summary>A factor for the curve's values. The caller applies it.</summary>
    public float multiplier;

    /// <summary>Seconds for one unit of the curve's time.</summary>
    public float duration;

    /// <summary>The id in the <see cref="CurveRegistry"/>. -1 if it is not registered.</summary>
    public int id = -1;

    /// <summary>The start of the current run, on the caller's clock.</summary>
    [Runtime]
    public float StartTime;

    public CurvedValue() { }

    public CurvedValue(Curve curve, float multiplier, float duration, float startTime) =>
        (this.curve, this.multiplier, this.duration, StartTime) = (curve, multiplier, duration, startTime);

    public float Multiplier => multiplier;

    /// <summary>Without the multiplier.</summary>
    public float Evaluate(float time) => EvaluateCurve(curve!, duration, StartTime, time);

    public static float EvaluateCurve(Curve curve, float duration, float startTime, float time) =>
        curve.Evaluate((time - startTime) / duration);

    public void SetStartTime(float time) => StartTime = time;

    /// <summary>Returns a copy with its own start time. The curve is shared.</summary>
    public CurvedValue Clone() => (CurvedValue)MemberwiseClone();
}
