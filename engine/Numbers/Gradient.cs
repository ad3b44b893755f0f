/*
 * Blends colours between keys that the constructor sorts by time. Evaluate finds the first key
 * later than the time and mixes it with the one before; Color.Lerp does the mixing. Without keys
 * the result is Color.Clear.
 */
using System.Globalization;

namespace Korvanth.Engine;

/// <summary>A colour over time. Before the first and after the last key it is constant.</summary>
public sealed class Gradient(params (float Time, Color Color)[] keys)
{
    private readonly (float Time, Color Color)[] _keys = [.. keys.OrderBy(k => k.Time)];

    public Color Evaluate(float time)
    {
        if (_keys.Length == 0)
            return Color.Clear;
        if (time <= _keys[0].Time)
            return _keys[0].Color;
        for (int i = 1; i < _keys.Length; i++)
            if (time < _keys[i].Time)
                return Color.Lerp(_keys[i - 1].Color, _keys[i].Color, (time - _keys[i - 1].Time) / (_keys[i].Time - _keys[i - 1].Time));
        return _keys[^1].Color;
    }

    /// <summary>Reads "time:colour" pairs.</summary>
    public static Gradient Parse(string text) =>
        new([
            .. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(k => k.Split(':'))
                .Select(k => (float.Parse(k[0], CultureInfo.InvariantCulture), Color.Parse(k[1]))),
        ]);
}
