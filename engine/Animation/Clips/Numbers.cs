/*
 * Holds a list of floats and converts it from and to text with a decimal point in every culture.
 */
using System.Globalization;

namespace Korvanth.Engine.Animation;

/// <summary>Any quantity of numbers separated by blanks.</summary>
public sealed class Numbers(params float[] values)
{
    public float[] Values { get; } = values;

    public static Numbers Parse(string text) =>
        new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))]);

    /// <summary>
    /// Rounds to four decimals, so 0.00004 becomes 0.
    /// </summary>
    public override string ToString() => string.Join(' ', Values.Select(v => v.ToString("0.####", CultureInfo.InvariantCulture)));
}
