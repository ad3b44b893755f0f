namespace Korvanth.Rooms.Links;

/// <summary>
/// How bad an in-process link is, in each direction. Reliable messages are only delayed; unreliable ones get all of it.
/// The same seed gives the same run.
/// </summary>
public sealed record LinkConditions
{
    public static LinkConditions Clean { get; } = new();

    public int DelayMs { get; init; }

    /// <summary>The delay varies by up to so much to both sides.</summary>
    public int JitterMs { get; init; }

    /// <summary>Shares of 0 to 1.</summary>
    public double Loss { get; init; }
    public double Reorder { get; init; }
    public double Duplicate { get; init; }

    public int Seed { get; init; }
}
