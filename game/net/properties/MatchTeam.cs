namespace Korvanth.Vashmere.Match;

/// <summary>One of the two teams of a match. It stays the same when the teams change sides.</summary>
public enum MatchTeam : byte
{
    A = 0,
    B = 1,
    None = 3,
}

/// <summary>The state of a request to restore a player's equipment after they reconnect.</summary>
public enum RestoreRequestState : byte
{
    NotStated,
    Requested,
    Sent,
    Done,
    Received,
}
