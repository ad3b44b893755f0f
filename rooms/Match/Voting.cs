/*
 * Runs at most one vote per team and shows its state to the clients through the room's properties.
 * Start and Count add votes and let Decide check whether the result is already certain. OnGone
 * checks again when somebody has left, and Step must be called repeatedly to end votes whose time
 * is up. Every ending goes through End, which removes the vote, publishes the result and carries
 * out a passed one.
 */
using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>The votes of both teams of a ranked match: to kick a teammate, or to surrender.</summary>
internal sealed class Voting(MatchRules match)
{
    private const float Seconds = 30;
    /// <summary>
    /// Counted from the start of a player's last vote, not from its end.
    /// </summary>
    private const double PauseSeconds = 60;

    /// <summary>The number of votes that it takes to kick a player who is not a bot. With one other teammate, such a vote fails at once.</summary>
    private const int LeastToKick = 2;

    private readonly Dictionary<Side, Vote> _running = [];
    private readonly Dictionary<string, double> _lastStartedBy = [];
    /// <summary>
    /// Shared by both teams, so no two votes of this match have the same id.
    /// </summary>
    private int _lastId;

    public void Start(Member starter, byte kind, string? targetId)
    {
        var side = MatchRules.SideOf(starter);
        // Searched only in the starter's own team, so nobody can start a vote against an opponent.
        var target = match.Of(side).FirstOrDefault(member => member.UserId == targetId);
        // A request that breaks a rule is dropped without an answer. The round check divides whole
        // numbers: with 30 or 31 rounds, no vote can start in round 15. For somebody who has not
        // started one yet, the default of double.MinValue makes the pause long over.
        if (
            !match.IsRanked
            || !match.IsRunning
            || match.Int(MatchKeys.Round) == match.Int(MatchKeys.RoundCount) / 2
            || side is not (Side.Tr or Side.Ct)
            || starter.IsPractice
            || _running.ContainsKey(side)
            || kind is not (VoteKeys.Kick or VoteKeys.GiveUp)
            || kind == VoteKeys.Kick && (target == null || target == starter)
            || match.Server.Now - _lastStartedBy.GetValueOrDefault(starter.UserId, double.MinValue) < PauseSeconds
        )
            return;
        _lastStartedBy[starter.UserId] = match.Server.Now;
        // Keeps two times: the room's for the clients, and the server's for the end of the vote.
        var vote = new Vote(++_lastId, side, kind, starter, kind == VoteKeys.Kick ? target : null, match.Room.ClientTime, match.Server.Now);
        vote.Yes.Add(starter.UserId);
        // Must be stored before Decide, which may end the vote at once and remove it. A player who
        // is the only voter surrenders immediately this way.
        _running[side] = vote;
        Decide(vote);
    }

    public void Count(Member from, bool yes, int voteId)
    {
        // The id keeps a late answer to an earlier vote from counting in the present one. A vote
        // once given cannot be changed.
        if (
            !_running.TryGetValue(MatchRules.SideOf(from), out var vote)
            || vote.Id != voteId
            || !MayVote(from, vote.Target)
            || vote.Yes.Contains(from.UserId)
            || vote.No.Contains(from.UserId)
        )
            return;
        (yes ? vote.Yes : vote.No).Add(from.UserId);
        Decide(vote);
    }

    public void OnState()
    {
        if (!match.IsRunning)
            foreach (var vote in _running.Values.ToArray())
                End(vote, VoteKeys.Stopped);
    }

    /// <summary>
    /// The votes no longer wait for a player who has left for good. A player who has lost the connection can return until the end of the vote.
    /// </summary>
    public void OnGone(Member member)
    {
        // End removes votes during the loop, so it runs over a copy.
        foreach (var vote in _running.Values.ToArray())
            if (vote.Target == member)
                End(vote, VoteKeys.Stopped);
            else
                Decide(vote);
    }

    public void Step()
    {
        if (_running.Count == 0)
            return;
        foreach (var vote in _running.Values.ToArray())
            if (match.Server.Now - vote.StartedAt >= Seconds)
                End(vote, Tally(vote) is var (yes, _, needed) && yes >= needed ? VoteKeys.Passed : VoteKeys.Failed);
    }

    private static bool MayVote(Member member, Member? target) => member.IsActive && !member.IsPractice && member != target;

    /// <summary>Counts the votes of the players who are there.</summary>
    private (int Yes, int Open, int Needed) Tally(Vote vote)
    {
        // Only active players count, so the vote of somebody who is no longer there stays in the
        // list but has no weight. The target of a kick is no voter.
        var voters = match.Of(vote.Side).Where(member => MayVote(member, vote.Target)).ToArray();
        // Surrender takes 80 percent, rounded up: 4 of 5 voters, but also 4 of 4. A kick takes
        // more than half: 3 of 4. Target is set here, because Start demands one for each kick.
        var needed =
            vote.Kind == VoteKeys.GiveUp ? (int)Math.Ceiling(voters.Length * 0.8)
            : vote.Target!.IsPractice ? voters.Length / 2 + 1
            : Math.Max(LeastToKick, voters.Length / 2 + 1);
        // Without any voters, surrender would need 0 votes and pass by itself. The minimum of 1
        // makes it fail.
        return (
            voters.Count(member => vote.Yes.Contains(member.UserId)),
            voters.Count(member => !vote.Yes.Contains(member.UserId) && !vote.No.Contains(member.UserId)),
            Math.Max(1, needed)
        );
    }

    /// <summary>
    /// Fails a vote as soon as the open votes can no longer be enough: if 4 of 5 are needed, the
    /// second vote against ends it.
    /// </summary>
    private void Decide(Vote vote)
    {
        var (yes, open, needed) = Tally(vote);
        if (yes >= needed)
            End(vote, VoteKeys.Passed);
        else if (yes + open < needed)
            End(vote, VoteKeys.Failed);
        else
            Publish(vote, VoteKeys.Running);
    }

    private void End(Vote vote, byte result)
    {
        // Removed before the result takes effect, so that a call of OnState or OnGone caused by it
        // does not end the same vote again.
        _running.Remove(vote.Side);
        Publish(vote, result);
        if (result != VoteKeys.Passed)
            return;
        // A kick is carried out only if the target is still in the room.
        if (vote.Kind == VoteKeys.GiveUp)
            match.Ranked!.GiveUp(vote.Side);
        else if (vote.Target is { } kicked && match.Room.Members.Contains(kicked))
            match.Ranked!.Kick(kicked);
    }

    /// <summary>
    /// Replaces the team's whole table each time. A finished vote stays there with its result until
    /// the team's next one. The lists are copied, so that later votes do not change a table already
    /// handed over.
    /// </summary>
    private void Publish(Vote vote, byte result) =>
        match.Room.SetProperties(
            new()
            {
                [vote.Side + MatchKeys.VotingStateSuffix] = new Hashtable
                {
                    [VoteKeys.Id] = vote.Id,
                    [VoteKeys.StartTime] = vote.StartedAtRoomTime,
                    [VoteKeys.Duration] = Seconds,
                    [VoteKeys.Kind] = vote.Kind,
                    [VoteKeys.VotedFor] = vote.Yes.ToArray(),
                    [VoteKeys.VotedAgainst] = vote.No.ToArray(),
                    [VoteKeys.Starter] = vote.Starter.UserId,
                    [VoteKeys.Target] = vote.Target?.UserId ?? "",
                    [VoteKeys.Result] = result,
                },
            }
        );

    private sealed record Vote(int Id, Side Side, byte Kind, Member Starter, Member? Target, double StartedAtRoomTime, double StartedAt)
    {
        /// <summary>
        /// User ids of those in favour, beginning with the starter. An id is in at most one of the
        /// two lists.
        /// </summary>
        public List<string> Yes { get; } = [];
        public List<string> No { get; } = [];
    }
}
