namespace Korvanth.Vashmere.Match;

/// <summary>The team of a player, independent of the side that it currently plays.</summary>
public enum MatchTeam : byte
{
    A = 0,
    B = 1,
    None = 3,
}

/// <summary>The progress of restoring a player's equipment after a lost connection.</summary>
public enum RestoreRequestState : byte
{
    NotStated,
    Requested,
    Sent,
    Done,
    Received,
}
