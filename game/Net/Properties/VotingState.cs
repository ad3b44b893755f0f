using Korvanth.Rooms.Match;

namespace Korvanth.Vashmere.Match;

public enum VoteType : byte
{
    None,
    KickPlayer = VoteKeys.Kick,
    GiveUp = VoteKeys.GiveUp,
}

public enum VoteResult : byte
{
    /// <summary>The vote is still running.</summary>
    NotStated = VoteKeys.Running,
    Succeeded = VoteKeys.Passed,
    Failed = VoteKeys.Failed,
    Stopped = VoteKeys.Stopped,
}

/// <summary>The state of a team's vote. The room's server publishes it.</summary>
public sealed class VotingState
{
    /// <summary>Identifies the vote. The players' votes must contain it.</summary>
    public int Id { get; private set; }

    /// <summary>In seconds, by the room's clock.</summary>
    public double StartTime { get; private set; }
    public float Duration { get; private set; }
    public VoteType Type { get; private set; }

    /// <summary>The user ids of the players who voted yes.</summary>
    public HashSet<string> VotedFor { get; private set; } = [];
    public HashSet<string> VotedAgainst { get; private set; } = [];
    public string? InitiatorUserId { get; private set; }

    /// <summary>The player to kick.</summary>
    public string? TargetUserId { get; private set; }
    public VoteResult Result { get; private set; }

    public void FromProperties(Hashtable table)
    {
        Id = (int)table[VoteKeys.Id]!;
        StartTime = (double)table[VoteKeys.StartTime]!;
        Duration = (float)table[VoteKeys.Duration]!;
        Type = (VoteType)(byte)table[VoteKeys.Kind]!;
        VotedFor = [.. (string[])table[VoteKeys.VotedFor]!];
        VotedAgainst = [.. (string[])table[VoteKeys.VotedAgainst]!];
        InitiatorUserId = (string?)table[VoteKeys.Starter];
        TargetUserId = (string?)table[VoteKeys.Target];
        Result = (VoteResult)(byte)table[VoteKeys.Result]!;
    }
}
