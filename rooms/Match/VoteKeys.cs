namespace Korvanth.Rooms.Match;

/// <summary>The vote of a team, as a table in the room's properties: its keys, and the possible values of two of them.</summary>
public static class VoteKeys
{
    public const byte Id = 0;
    public const byte StartTime = 1;
    public const byte Duration = 2;
    public const byte Kind = 3;
    public const byte VotedFor = 4;
    public const byte VotedAgainst = 5;
    public const byte Starter = 6;
    public const byte Target = 7;
    public const byte Result = 8;

    // Kinds.
    public const byte Kick = 1;
    public const byte GiveUp = 2;

    // Results.
    public const byte Running = 0;
    public const byte Passed = 1;
    public const byte Failed = 2;
    public const byte Stopped = 3;
}
