/*
 * Evaluates a smooth curve through keys that are sorted by time, with a cubic piece between each
 * two neighbours. The slopes at both ends shape a piece. Lines and Parse compute slopes that make
 * the pieces straight, so Evaluate needs no separate case for them. The keys do not change after
 * construction.
 */
using System.Globalization;

namespace Korvanth.Engine;

/// <summary>A point of a curve with its incoming and outgoing slopes.</summary>
public readonly record struct CurveKey(float Time, float Value, float In, float Out);

/// <summary>A value over time. Before the first and after the last key it is constant. Without keys it is 0.</summary>
public sealed class Curve
{
    public static readonly Curve One = new(new CurveKey(0, 1, 0, 0));

    private readonly CurveKey[] _keys;

    /// <summary>
    /// The sort is stable, so keys with equal times keep their order, which matters for jumps.
    /// </summary>
    public Curve(params CurveKey[] keys) => _keys = [.. keys.OrderBy(k => k.Time)];

    /// <summary>Creates straight lines between points.</summary>
    public static Curve Lines(params ReadOnlySpan<(double Time, double Value)> points)
    {
        // Slopes are computed before the constructor sorts, so the points must already be in order
        // of time. For (0, 0) and (2, 4), the first key leaves with slope 2 and the second arrives
        // with slope 2.
        var keys = new CurveKey[points.Length];
        var slope = 0f;
        for (int i = 0; i < keys.Length; i++)
        {
            var (time, value) = points[i];
            var next =
                i + 1 < keys.Length && points[i + 1].Time > time ? (float)((points[i + 1].Value - value) / (points[i + 1].Time - time)) : 0;
            keys[i] = new((float)time, (float)value, slope, next);
            slope = next;
        }
        return new(keys);
    }

    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        for (int i = 1; i < _keys.Length; i++)
        {
            // Goes on until the next key is later than the time. The piece found thus has a length
            // above 0, and of two keys with equal times after the start, the later one counts.
            if (time >= _keys[i].Time)
                continue;
            ref var a = ref _keys[i - 1];
            ref var b = ref _keys[i];
            var length = b.Time - a.Time;
            var t = (time - a.Time) / length;
            float t2 = t * t,
                t3 = t2 * t;
            // Cubic Hermite interpolation. The slopes are per unit of time, so they are multiplied
            // by the length of the piece, because t only runs from 0 to 1.
            return (2 * t3 - 3 * t2 + 1) * a.Value
                + (t3 - 2 * t2 + t) * length * a.Out
                + (3 * t2 - 2 * t3) * b.Value
                + (t3 - t2) * length * b.In;
        }
        return _keys[^1].Value;
    }

    /// <summary>Reads "time:value" pairs for straight lines, or "time:value:in:out" with slopes.</summary>
    public static Curve Parse(string text)
    {
        // Sorted first, because the slopes below depend on the neighbours in time.
        var keys = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ParseKey).OrderBy(k => k.Key.Time).ToArray();
        for (int i = 1; i < keys.Length; i++)
        {
            var (a, b) = (keys[i - 1].Key, keys[i].Key);
            var slope = b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;
            // Only keys without their own slopes are filled in, so both notations can be mixed in
            // one text.
            if (!keys[i - 1].HasSlopes)
                keys[i - 1].Key = a with { Out = slope };
            if (!keys[i].HasSlopes)
                keys[i].Key = b with { In = slope };
        }
        return new([.. keys.Select(k => k.Key)]);
    }

    private static (CurveKey Key, bool HasSlopes) ParseKey(string text)
    {
        var parts = text.Split(':');
        if (parts.Length is not (2 or 4))
            throw new FormatException($"\"{text}\" is no point of a curve; expected time:value or time:value:in:out");
        var n = Array.ConvertAll(parts, p => float.Parse(p, CultureInfo.InvariantCulture));
        return parts.Length == 2 ? (new(n[0], n[1], 0, 0), false) : (new(n[0], n[1], n[2], n[3]), true);
    }

    /// <summary>
    /// Writes all four numbers, so Parse takes the slopes as given. They are rounded to four
    /// decimals.
    /// </summary>
    public override string ToString() =>
        string.Join(' ', _keys.Select(k => FormattableString.Invariant($"{k.Time:0.####}:{k.Value:0.####}:{k.In:0.####}:{k.Out:0.####}")));
}
