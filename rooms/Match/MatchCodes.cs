namespace Korvanth.Rooms.Match;

/// <summary>Numbers that the server of a match sends to clients. Most of them are reasons.</summary>
public static class MatchCodes
{
    // Why nobody can join, or this player can't.
    public const int NotInvited = 2;
    public const int Abandoned = 4;
    public const int Excluded = 5;

    // Why a match was cancelled.
    public const int NobodyCame = 1;
    public const int NotStored = 10;

    // Why a player does not get the team that they want.
    public const int TeamIsFull = 1;
    public const int TeamIsNotPossible = 2;

    // The teams of a ranked match. They remain the same when they change sides.
    public const byte FirstTeam = 0;
    public const byte SecondTeam = 1;
}
