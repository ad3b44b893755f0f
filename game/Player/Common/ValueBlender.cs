namespace Korvanth.Vashmere.Player;

public enum BlenderType
{
    CurveValue,
    PointsInterpolation,
}

public enum BlendType
{
    BetweenCurves,
    pointCurve,
}

/// <summary>
/// A number that follows a curve and changes to another curve without a jump: it keeps its value, moves at once like the new curve,
/// and reduces the difference between the two on the way. It has no clock, so every call needs the time.
/// </summary>
public sealed class ValueBlender
{
    private const float ShortestBlend = 0.001f;

    public BlenderType type = BlenderType.CurveValue;
    public BlendType blendType = BlendType.BetweenCurves;
    public float localTime;
    public readonly BlenderSyncParameters syncParameters = new();

    private CurvedValue? _curve = new();
    private float _start;
    private float _duration;
    private bool _isBlending;
    private float _blendStart;
    private float _blendDuration;
    private float _blendFrom;
    private float _curveAtBlendStart;

    /// <summary>The progress along the curve at the last given time, at most 1.</summary>
    public SmoothedValue<float> progress
    {
        get
        {
            field.target = Progress(localTime);
            return field;
        }
        set;
    } = new();

    /// <summary>The time since the start of the curve, in seconds.</summary>
    public float pastTime => localTime - _start;

    /// <summary>The time until the end of the curve, in seconds.</summary>
    public float restTime => _duration - pastTime;

    /// <summary>Restarts the same curve, beginning with <paramref name="startValue"/>.</summary>
    public void BlendTo(float blendDuration, float startValue, float time) => BlendTo(blendDuration, _curve!, startValue, time);

    /// <param name="blendDuration">The time in which the difference to the curve disappears, in seconds. At most the length of the curve.</param>
    public void BlendTo(float blendDuration, CurvedValue curve, float startValue, float time)
    {
        localTime = _start = time;
        type = BlenderType.CurveValue;
        blendType = BlendType.BetweenCurves;
        _curve = curve;
        _duration = curve.duration;
        _blendFrom = startValue;
        _curveAtBlendStart = CurveAt(0);
        _blendStart = 0;
        _blendDuration = Math.Max(ShortestBlend, Math.Min(blendDuration, _duration));
        _isBlending = true;
    }

    /// <summary>Changes to a registered curve.</summary>
    public void SetCurve(int curveId, float duration, float time)
    {
        localTime = _start = time;
        type = BlenderType.CurveValue;
        _curve = CurveRegistry.Get(curveId);
        _duration = duration;
    }

    public float Evaluate(float time)
    {
        localTime = time;
        return CurrentValue();
    }

    public float CurrentValue() => _isBlending ? BlendedValue() : CurveAt(pastTime / _duration);

    /// <summary>Returns the value at another point of the curve without changing the progress.</summary>
    public float EvaluateAtProgress(float progress, float time)
    {
        var before = Progress(time);
        SetProgress(progress, time);
        var value = CurrentValue();
        SetProgress(before, time);
        return value;
    }

    public float EndValue(float time)
    {
        localTime = time;
        return type == BlenderType.PointsInterpolation ? 0 : CurveAt(1);
    }

    public bool IsFinished(float time)
    {
        localTime = time;
        return pastTime > _duration;
    }

    public float Progress(float time)
    {
        localTime = time;
        return Math.Min(pastTime / _duration, 1);
    }

    public void SetProgress(float progress, float time)
    {
        localTime = time;
        _start = time - _duration * progress;
    }

    private float BlendedValue()
    {
        var share = Math.Min(1, (pastTime - _blendStart) / _blendDuration);
        var target = CurveAt(pastTime / _duration);
        _isBlending = Math.Abs(share - 1) >= 0.001f;
        return Maths.Lerp(_blendFrom + (target - _curveAtBlendStart), target, share);
    }

    private float CurveAt(float progress) => _curve!.curve!.Evaluate(progress) * _curve.multiplier;
}

/// <summary>Six numbers that are reserved for sending a blender's state. They are not used yet.</summary>
public sealed class BlenderSyncParameters : NetMessage
{
    public readonly float[] values = new float[6];

    public override void Deserialize(NetReader reader)
    {
        for (var i = 0; i < values.Length; i++)
            values[i] = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        foreach (var value in values)
            writer.Write(value);
    }
}
