namespace Korvanth.Vashmere.Core;

/// <summary>The result of a match is displayed.</summary>
public sealed class MatchFinishedEvent(bool isWinner, int place) : BaseEvent
{
    /// <summary>The local player's team has won.</summary>
    public bool IsWinner { get; } = isWinner;

    /// <summary>The local player's place by score. 0 is the best.</summary>
    public int Place { get; } = place;
}
