namespace Korvanth.Engine.Animation;

internal readonly record struct TrackPoint(float At, float Value, Ease Ease);

/// <summary>The curve of one number of a clip.</summary>
/// <param name="part">The name of the part. Empty for people.</param>
/// <param name="handle">A <see cref="Handle"/> of people or a <see cref="Channel"/> of parts.</param>
internal sealed class Track(string part, int handle)
{
    private readonly List<TrackPoint> _points = [];

    public string Part { get; } = part;
    public int Handle { get; } = handle;
    public int Count => _points.Count;
    public float First => _points[0].At;
    public float LastValue => _points[^1].Value;
    public float LastTime => _points[^1].At;

    public void Add(float at, float value, Ease ease) => _points.Add(new(at, value, ease));

    /// <summary>Starts in the resting pose if the first key comes later.</summary>
    public void BeginAtRest()
    {
        if (_points[0].At > 0)
            _points.Insert(0, new(0, 0, Ease.Smooth));
    }

    /// <summary>Delays the curve, but keeps its beginning and end.</summary>
    public void Delay(float by, float length)
    {
        for (int i = 0; i < _points.Count; i++)
            if (_points[i].At > 0 && _points[i].At < length)
                _points[i] = _points[i] with { At = MathF.Min(_points[i].At + by, length) };
    }

    public float At(float time)
    {
        var i = 0;
        while (i < _points.Count && _points[i].At <= time)
            i++;
        if (i == 0)
            return _points[0].Value;
        if (i == _points.Count)
            return _points[^1].Value;
        var (from, to) = (_points[i - 1], _points[i]);
        float length = to.At - from.At,
            u = (time - from.At) / length,
            way = to.Value - from.Value;
        switch (to.Ease)
        {
            case Ease.Step:
                return from.Value;
            case Ease.Line:
                return from.Value + way * u;
            case Ease.Fast:
                return from.Value + way * (1 - MathF.Pow(1 - u, 3.2f));
            case Ease.Slow:
                return from.Value + way * u * u * (0.35f + 0.65f * u);
            case Ease.Over:
                u -= 1;
                return from.Value + way * (1 + 2.4f * u * u * u + 1.4f * u * u);
        }
        float u2 = u * u,
            u3 = u2 * u;
        return (2 * u3 - 3 * u2 + 1) * from.Value
            + (u3 - 2 * u2 + u) * length * Slope(i - 1)
            + (3 * u2 - 2 * u3) * to.Value
            + (u3 - u2) * length * Slope(i);
    }

    /// <summary>The slope at a key: 0 at extremes and next to other interpolations, otherwise low enough not to overshoot.</summary>
    private float Slope(int i)
    {
        if (i == 0 || i == _points.Count - 1 || _points[i].Ease != Ease.Smooth || _points[i + 1].Ease != Ease.Smooth)
            return 0;
        float before = (_points[i].Value - _points[i - 1].Value) / MathF.Max(_points[i].At - _points[i - 1].At, 1e-4f),
            after = (_points[i + 1].Value - _points[i].Value) / MathF.Max(_points[i + 1].At - _points[i].At, 1e-4f);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
}
