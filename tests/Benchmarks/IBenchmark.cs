namespace Benchmarks;

public interface IBenchmark
{
    /// <summary>The name for the command line, a single word.</summary>
    string Name { get; }

    void Run(Results results);
}

/// <summary>In a brief run, benchmarks only check that they still work and keep to the limits that hold on any machine.</summary>
public static class BriefRun
{
    public static bool IsOn { get; set; }

    /// <summary>The number of repetitions, which is smaller in a brief run.</summary>
    public static int Times(int count) => IsOn ? Math.Max(2, count / 100) : count;
}

/// <summary>How long attacks on a server last.</summary>
public static class Siege
{
    public static TimeSpan Duration { get; set; } = TimeSpan.FromSeconds(5);
}

/// <summary>The results of a benchmark: one row for each value, with its limit.</summary>
public sealed class Results
{
    private readonly List<(string What, double Value, string Unit, string Limit, bool IsMet)> _rows = [];

    public void Add(string what, double value, string unit) => _rows.Add((what, value, unit, "", true));

    /// <summary>A limit for the speed. A brief run ignores it.</summary>
    public void AtMost(double limit, string what, double value, string unit) =>
        _rows.Add((what, value, unit, $"at most {limit:#,0.##}", value <= limit || BriefRun.IsOn));

    /// <inheritdoc cref="AtMost"/>
    public void AtLeast(double limit, string what, double value, string unit) =>
        _rows.Add((what, value, unit, $"at least {limit:#,0.##}", value >= limit || BriefRun.IsOn));

    /// <summary>A limit that holds on any machine, such as a number of bytes or of calls.</summary>
    public void AlwaysAtMost(double limit, string what, double value, string unit) =>
        _rows.Add((what, value, unit, $"at most {limit:#,0.##}", value <= limit));

    /// <summary>Prints the table. Returns how many values exceed their limit.</summary>
    internal int Print(string title)
    {
        Console.WriteLine($"\n{title}");
        foreach (var (what, value, unit, limit, isMet) in _rows)
            Console.WriteLine($"  {what, -52} {value, 12:#,0.##} {unit, -12} {limit, -20} {(isMet ? "" : "MISSED")}");
        return _rows.Count(row => !row.IsMet);
    }
}
