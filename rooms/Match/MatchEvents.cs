namespace Korvanth.Rooms.Match;

/// <summary>The events between the match rules on the server and the clients.</summary>
public static class MatchEvents
{
    public const byte Rollback = 10;
    public const byte TeamAnswer = 20;
    public const byte TeamRequest = 21;

    /// <summary>A message for everybody's log: a player was banned.</summary>
    public const byte ServerLine = 50;
    public const byte Vote = 100;
    public const byte Ballot = 101;

    /// <summary>Tells a client that it has to leave the room.</summary>
    public const byte Removed = 199;

    // The keys of the tables that some of them contain.
    public const byte WantedTeam = 0;
    public const byte VoteKind = 0;
    public const byte VoteTarget = 1;
    public const byte BallotAnswer = 0;
    public const byte BallotVote = 1;
    public const byte BannedPlayer = 0;
    public const byte BanSeconds = 2;

    internal static bool IsFromServer(byte code) => code is Rollback or TeamAnswer or ServerLine or Removed;

    internal static bool IsForServer(byte code) => code is TeamRequest or Vote or Ballot;
}
