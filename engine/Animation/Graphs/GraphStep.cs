using System.Globalization;

namespace Korvanth.Engine.Animation;

/// <summary>What can stand in a layer of a graph.</summary>
public abstract class GraphStep
{
    /// <summary>The same for one of those that the block is meant for.</summary>
    internal abstract GraphStep For(Func<string, string> fill);
}

/// <summary>
/// A block that is repeated for everything it is meant for: in its texts * is the name and # the number. So all weapons of a kind
/// share their states and ways.
/// </summary>
public sealed class Each : GraphStep
{
    /// <summary>Names with their numbers: "M4:1; AKR:5". With <see cref="Among"/>, names or ranges of numbers: "M4; 50-59".</summary>
    public string[] Of = [];

    /// <summary>The table that knows the numbers: they stand in its first column, the names in the second.</summary>
    public string Among = "";

    [Items]
    private GraphStep[] _steps = [];

    internal IEnumerable<GraphStep> Copies =>
        from one in Among.Length == 0 ? Of.Select(one => (Name: one.Split(':')[0], Number: one.Split(':')[^1])) : Of.SelectMany(Named)
        from step in _steps
        select step.For(text => text.Replace("*", one.Name).Replace("#", one.Number));

    private IEnumerable<(string Name, string Number)> Named(string text)
    {
        var rows = Assets.Lines(Among).Skip(1).Select(line => line.Split(',')).Select(row => (Name: row[1], Number: row[0]));
        var found =
            text.Split('-') is [var first, var last] && int.TryParse(first, out var from) && int.TryParse(last, out var to)
                ? rows.Where(row => int.Parse(row.Number, CultureInfo.InvariantCulture) is var number && number >= from && number <= to)
                    .ToArray()
                : [.. rows.Where(row => row.Name == text)];
        return found.Length > 0
            ? found
            : throw new FormatException($"{Among} has no {text}{Names.Suggest(text, rows.Select(row => row.Name))}");
    }

    internal override GraphStep For(Func<string, string> fill) => throw new FormatException("an Each cannot stand in another");
}
