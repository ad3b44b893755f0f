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
    /// <summary>"M4:1; AKR:5".</summary>
    public string[] Of = [];

    [Items]
    private GraphStep[] _steps = [];

    internal IEnumerable<GraphStep> Copies =>
        from one in Of
        let parts = one.Split(':')
        from step in _steps
        select step.For(text => text.Replace("*", parts[0]).Replace("#", parts[^1]));

    internal override GraphStep For(Func<string, string> fill) => throw new FormatException("an Each cannot stand in another");
}
