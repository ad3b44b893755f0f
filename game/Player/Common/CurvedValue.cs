namespace Korvanth.Vashmere.Player;

/// <summary>A value that follows a curve over time.</summary>
public sealed class CurvedValue
{
    public Curve? curve;

    /// <summary>A factor for the curve's values. The caller has to apply it.</summary>
    public float multiplier;

    /// <summary>The length of one unit of the curve's time axis, in seconds.</summary>
    public float duration;

    /// <summary>The id in the <see cref="CurveRegistry"/>, or -1 if it has none.</summary>
    public int id = -1;

    /// <summary>When the current run began, by the caller's clock.</summary>
    [Runtime]
    public float StartTime;

    public CurvedValue() { }

    public CurvedValue(Curve curve, float multiplier, float duration, float startTime) =>
        (this.curve, this.multiplier, this.duration, StartTime) = (curve, multiplier, duration, startTime);

    public float Multiplier => multiplier;

    /// <summary>Returns the curve's current value without the multiplier.</summary>
    public float Evaluate(float time) => EvaluateCurve(curve!, duration, StartTime, time);

    public static float EvaluateCurve(Curve curve, float duration, float startTime, float time) =>
        curve.Evaluate((time - startTime) / duration);

    public void SetStartTime(float time) => StartTime = time;

    /// <summary>Makes a copy with its own start time. The curve is shared.</summary>
    public CurvedValue Clone() => (CurvedValue)MemberwiseClone();
}
