namespace Korvanth.Zenk.Matchmaking;

public enum ZenkMatchmakingState
{
    None = 0,

    /// <summary>The rest of the party is missing.</summary>
    GroupWait = 1,
    Matchmaking = 2,

    /// <summary>A match was found, and all its players must confirm.</summary>
    Confirmation = 3,
    NotConfirmed = 4,
}

/// <summary>How a search goes.</summary>
/// <param name="NewConfirmedPlayers">The players who have accepted since the last report.</param>
public sealed record ZenkMatchmakingProgressEvent(
    ZenkMatchmakingState State,
    ZenkMatchGroup? MatchGroup,
    List<ZenkMatchmakingPlayer> NewConfirmedPlayers
)
{
    public override string ToString() => $"State: {State}, MatchGroup: {MatchGroup}, NewConfirmedPlayers: {NewConfirmedPlayers}";
}

public delegate void MatchmakingProgressHandler(ZenkMatchmakingProgressEvent progressEvent);
