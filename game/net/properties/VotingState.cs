namespace Korvanth.Vashmere.Match;

public enum VoteType : byte
{
    None,
    KickPlayer,
    GiveUp,
}

public enum VoteResult : byte
{
    /// <summary>The vote is still running.</summary>
    NotStated,
    Succeeded,
    Failed,
    Stopped,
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
        Id = (int)table[(byte)0]!;
        StartTime = (double)table[(byte)1]!;
        Duration = (float)table[(byte)2]!;
        Type = (VoteType)(byte)table[(byte)3]!;
        VotedFor = [.. (string[])table[(byte)4]!];
        VotedAgainst = [.. (string[])table[(byte)5]!];
        InitiatorUserId = (string?)table[(byte)6];
        TargetUserId = (string?)table[(byte)7];
        Result = (VoteResult)(byte)table[(byte)8]!;
    }
}
