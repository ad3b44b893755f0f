namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The recoil of continuous fire. Every shot moves the gun one step along its pattern, and every pause lets it return. It depends only on
/// the times of the shots, so it is the same at every frame rate and on every client.
/// </summary>
public sealed class GunRecoil(GunParameters parameters)
{
    private static readonly PerApp<bool> _patternSpreadEnabled = new(static () => true);

    private readonly RecoilParameters _pattern = parameters.RecoilParameters;
    private readonly float _interval = GameplayConstants.SecondsPerMinute / parameters.FireRate;
    private readonly float _round = 1f / parameters.Ammunition.MagazineCapacity;
    private readonly ShotDeviation _deviation = new();

    private Vector2 _offset;
    private Vector2 _prevOffset;
    private float _prevProgress;
    private float _lastShotTime;
    private float _approachStep;

    /// <summary>Turns the random spread on or off, for tuning recoil patterns. Without it, shots follow the pattern exactly.</summary>
    public static bool PatternSpreadEnabled
    {
        get => _patternSpreadEnabled.Value;
        set => _patternSpreadEnabled.Value = value;
    }

    /// <summary>The progress along the pattern. 1 is a whole magazine.</summary>
    public float Progress { get; private set; }

    /// <summary>Computes the deviation of a shot that is fired at the given time.</summary>
    /// <param name="fromInterval">Whether to assume that the previous shot was fired exactly one interval earlier.</param>
    /// <returns>The result, which is reused by the next call.</returns>
    public ShotDeviation ComputeShot(bool fromInterval, float time)
    {
        MoveTo(fromInterval ? _interval : time - _lastShotTime, _pattern.recoilAccelStep);
        var next = PatternPoint(_pattern.recoilAccelStep + WrapProgress(Progress));
        _approachStep = Math.Min((next - _offset).Length(), _pattern.maxApproachSpeed);
        (_prevOffset, _lastShotTime, _prevProgress) = (_offset, time, Progress);
        _deviation.RelativeDispersion = RandomDiscPoint();
        return Describe();
    }

    /// <summary>Computes the current deviation of the gun since the last shot.</summary>
    /// <returns>The result, which is reused by the next call.</returns>
    public ShotDeviation Evaluate(float time)
    {
        MoveTo(time - _lastShotTime, _pattern.recoilAccelerationCurve.Evaluate(1) * _pattern.recoilAccelStep);
        return Describe();
    }

    public RecoilSyncData TakeSnapshot() =>
        new()
        {
            offset = _prevOffset,
            progress = _prevProgress,
            lastShotTime = _lastShotTime,
            magnitude = _approachStep,
        };

    public void ApplySnapshot(RecoilSyncData snapshot) =>
        (_prevOffset, _prevProgress, _lastShotTime, _approachStep) = (
            snapshot.offset,
            snapshot.progress,
            snapshot.lastShotTime,
            snapshot.magnitude
        );

    /// <summary>
    /// Returns a random point in a circle. Points near the centre are more likely: half of them are within half of the radius.
    /// </summary>
    public static Vector2 RandomDiscPoint()
    {
        var (sin, cos) = MathF.SinCos(Rand.Range(0, MathF.Tau));
        return new Vector2(-sin, cos) * Rand.Range(0f, 1f);
    }

    /// <param name="since">The time since the last shot, in seconds.</param>
    /// <param name="step">The progress that the shot added.</param>
    private void MoveTo(float since, float step)
    {
        var next = WrapProgress(_prevProgress + step);
        var way = Normalize(PatternPoint(next) - _prevOffset) * _approachStep;
        var rise = _pattern.recoilAccelDuration;
        if (since < rise)
        {
            Progress = _prevProgress + _pattern.recoilAccelerationCurve.Evaluate(since / rise) * _pattern.recoilAccelStep;
            _offset = _prevOffset + way * (since / rise);
            return;
        }
        // Until the next shot is possible, the step shrinks to one round's part of the pattern. Only after that the gun returns to rest.
        var (sinking, untilNextShot) = (since - rise, _interval - rise);
        var peak = _prevProgress + step;
        var settled = _prevProgress + _round;
        Progress =
            sinking < untilNextShot
                ? peak - (peak - settled) * (sinking / untilNextShot)
                : settled * LeftAfter(sinking - untilNextShot, settled);
        _offset = (_prevOffset + way) * LeftAfter(sinking, next);
    }

    private float LeftAfter(float seconds, float progress)
    {
        var duration = _pattern.maxFallbackDuration * _pattern.fallbackDurationCurve.Evaluate(progress);
        return _pattern.progressFallbackCurve.Evaluate(duration > 0 ? seconds / duration : 1);
    }

    private ShotDeviation Describe()
    {
        (_deviation.XDeviation, _deviation.YDeviation) = (_offset.X, _offset.Y);
        _deviation.AngleDispertion = PatternSpreadEnabled ? _pattern.relativeDispertionCurve.Evaluate(WrapProgress(Progress)) : 0;
        return _deviation;
    }

    private Vector2 PatternPoint(float progress) =>
        new(
            _pattern.xAxisDeviation.Evaluate(progress) * _pattern.verticalRange,
            _pattern.yAxisDeviation.Evaluate(progress) * _pattern.horizontalRange
        );

    internal static float WrapProgress(float progress) => progress > 2 ? 1 + (progress - MathF.Floor(progress)) : progress;

    private static Vector2 Normalize(Vector2 v) => v.LengthSquared() > 1e-12f ? Vector2.Normalize(v) : Vector2.Zero;
}
