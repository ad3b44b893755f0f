namespace Korvanth.Rooms.Links;

/// <summary>
/// The simulated quality of a connection within this process, for each direction. Reliable messages are only delayed. The same seed
/// produces the same results.
/// </summary>
public sealed record LinkConditions
{
    public static LinkConditions Clean { get; } = new();

    public int DelayMs { get; init; }

    /// <summary>The largest deviation of the delay in both directions.</summary>
    public int JitterMs { get; init; }

    /// <summary>From 0 to 1.</summary>
    public double Loss { get; init; }
    public double Reorder { get; init; }
    public double Duplicate { get; init; }

    public int Seed { get; init; }
}
