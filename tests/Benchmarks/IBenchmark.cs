namespace Benchmarks;

public interface IBenchmark
{
    /// <summary>One word, by which it is called on the command line.</summary>
    string Name { get; }

    void Run(Results results);
}

/// <summary>A brief run only tries whether a benchmark still works.</summary>
public static class BriefRun
{
    public static bool IsOn { get; set; }

    /// <summary>How much to do of something that is otherwise done so many times.</summary>
    public static int Times(int count) => IsOn ? Math.Max(2, count / 100) : count;
}

/// <summary>How long somebody tries to spoil a server for the others.</summary>
public static class Siege
{
    public static TimeSpan Duration { get; set; } = TimeSpan.FromSeconds(5);
}

/// <summary>What a benchmark has measured: one line for each figure, beside what it may be.</summary>
public sealed class Results
{
    private readonly List<(string What, double Value, string Unit, string Limit, bool IsMet)> _rows = [];

    public void Add(string what, double value, string unit) => _rows.Add((what, value, unit, "", true));

    public void AtMost(double limit, string what, double value, string unit) =>
        _rows.Add((what, value, unit, $"at most {limit:#,0.##}", value <= limit));

    public void AtLeast(double limit, string what, double value, string unit) =>
        _rows.Add((what, value, unit, $"at least {limit:#,0.##}", value >= limit));

    /// <summary>Prints the table and counts the figures that are off.</summary>
    internal int Print(string title)
    {
        Console.WriteLine($"\n{title}");
        foreach (var (what, value, unit, limit, isMet) in _rows)
            Console.WriteLine($"  {what, -52} {value, 12:#,0.##} {unit, -12} {limit, -20} {(isMet ? "" : "MISSED")}");
        return _rows.Count(row => !row.IsMet);
    }
}
