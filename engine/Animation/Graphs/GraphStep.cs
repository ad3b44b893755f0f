using System.Globalization;

namespace Korvanth.Engine.Animation;

/// <summary>An element of a layer.</summary>
public abstract class GraphStep
{
    /// <summary>Returns a copy for one of the names of its block.</summary>
    internal abstract GraphStep For(Func<string, string> fill);
}

/// <summary>
/// A block that is repeated for several names: * stands for the name, # for its number. All weapons of a kind can thus share their states
/// and transitions.
/// </summary>
public sealed class Each : GraphStep
{
    /// <summary>Names with numbers: "M4:1; AKR:5". With <see cref="Among"/>, names or ranges of numbers: "M4; 50-59".</summary>
    public string[] Of = [];

    /// <summary>A table with the numbers in its first and the names in its second column.</summary>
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
