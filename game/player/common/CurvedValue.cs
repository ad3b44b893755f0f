namespace Korvanth.Vashmere.Player;

/// <summary>A shape over time: a curve, the seconds that it takes, and when it began.</summary>
public sealed class CurvedValue
{
    public Curve? curve;

    /// <summary>A factor for the curve's values. The reader applies it.</summary>
    public float multiplier;

    /// <summary>Seconds for one unit of the curve's time.</summary>
    public float duration;

    /// <summary>Its name in the <see cref="CurveRegistry"/>; -1 while it has none.</summary>
    public int id = -1;

    /// <summary>When the current run began, on the reader's clock.</summary>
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

    /// <summary>A copy with a start time of its own; the curve is shared.</summary>
    public CurvedValue Clone() => (CurvedValue)MemberwiseClone();
}
