using Korvanth.Rooms.Match;

namespace Korvanth.Vashmere.Match;

/// <summary>One of the two teams of a match. It stays the same when the teams change sides.</summary>
public enum MatchTeam : byte
{
    A = MatchCodes.FirstTeam,
    B = MatchCodes.SecondTeam,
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
