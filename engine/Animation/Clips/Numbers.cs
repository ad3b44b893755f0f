using System.Globalization;

namespace Korvanth.Engine.Animation;

/// <summary>As many numbers as somebody wrote, with blanks between.</summary>
public sealed class Numbers(params float[] values)
{
    public float[] Values { get; } = values;

    public static Numbers Parse(string text) =>
        new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))]);

    public override string ToString() => string.Join(' ', Values.Select(v => v.ToString("0.####", CultureInfo.InvariantCulture)));
}
