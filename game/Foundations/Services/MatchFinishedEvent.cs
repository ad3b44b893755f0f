namespace Korvanth.Vashmere.Core;

/// <summary>The match is over and its result is shown.</summary>
public sealed class MatchFinishedEvent(bool isWinner, int place) : BaseEvent
{
    /// <summary>Whether the local player's team has won.</summary>
    public bool IsWinner { get; } = isWinner;

    /// <summary>The local player's place by score. 0 is the best.</summary>
    public int Place { get; } = place;
}
