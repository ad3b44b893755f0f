namespace Korvanth.Zenk.Matchmaking;

public enum ZenkMatchmakingState
{
    None = 0,

    /// <summary>Other members of the party are still missing.</summary>
    GroupWait = 1,
    Matchmaking = 2,

    /// <summary>A match was found, and all players must accept it.</summary>
    Confirmation = 3,
    NotConfirmed = 4,
}

/// <summary>The progress of a search.</summary>
/// <param name="NewConfirmedPlayers">The players who have accepted since the last event.</param>
public sealed record ZenkMatchmakingProgressEvent(
    ZenkMatchmakingState State,
    ZenkMatchGroup? MatchGroup,
    List<ZenkMatchmakingPlayer> NewConfirmedPlayers
)
{
    public override string ToString() => $"State: {State}, MatchGroup: {MatchGroup}, NewConfirmedPlayers: {NewConfirmedPlayers}";
}

public delegate void MatchmakingProgressHandler(ZenkMatchmakingProgressEvent progressEvent);
