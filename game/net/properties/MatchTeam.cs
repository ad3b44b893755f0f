namespace Korvanth.Vashmere.Match;

/// <summary>Which of the two teams of a match somebody belongs to, whatever side it plays at the moment.</summary>
public enum MatchTeam : byte
{
    A = 0,
    B = 1,
    None = 3,
}

/// <summary>How far the return of a player's possessions after a broken connection has come.</summary>
public enum RestoreRequestState : byte
{
    NotStated,
    Requested,
    Sent,
    Done,
    Received,
}
