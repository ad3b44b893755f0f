using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

public enum LeavingStatus
{
    Stayed,
    Kicked,
    Left,
}

internal sealed class Participant(Member member)
{
    /// <summary>Keeps the last properties of a player who has left.</summary>
    public Member Member { get; set; } = member;
    public LeavingStatus Status { get; set; }
    public Side Side => MatchRules.SideOf(Member);
    public string UserId => Member.UserId;
}

/// <param name="Sides">The side of each player in this round.</param>
internal sealed record PlayedRound(Side Winner, Dictionary<string, Side> Sides);

/// <summary>All players of a match, including those who have left, and the results of its rounds.</summary>
internal sealed class Participants
{
    private readonly Dictionary<string, Participant> _all = [];

    public List<PlayedRound> Rounds { get; } = [];

    /// <summary>Only players with a team.</summary>
    public IEnumerable<Participant> Players => _all.Values.Where(one => one.Side is Side.Tr or Side.Ct);

    public void Enter(Member member)
    {
        if (_all.TryGetValue(member.UserId, out var known))
            (known.Member, known.Status) = (member, LeavingStatus.Stayed);
        else
            _all[member.UserId] = new Participant(member);
    }

    public void Leave(Member member)
    {
        if (_all.TryGetValue(member.UserId, out var known) && known.Status == LeavingStatus.Stayed)
            known.Status = LeavingStatus.Left;
    }

    public void MarkKicked(Member member)
    {
        if (_all.TryGetValue(member.UserId, out var known))
            known.Status = LeavingStatus.Kicked;
    }

    public void AddRound(Side winner, IEnumerable<Member> members) =>
        Rounds.Add(new PlayedRound(winner, members.ToDictionary(member => member.UserId, MatchRules.SideOf)));

    /// <summary>Teams keep their results when they change sides.</summary>
    public void SwapSidesOfLeavers(IEnumerable<Member> present)
    {
        foreach (var gone in _all.Values.Select(one => one.Member).Except(present))
            gone.Table[MatchKeys.Team] = (byte)Opposite(MatchRules.SideOf(gone));
    }

    public static Side Opposite(Side side) =>
        side switch
        {
            Side.Tr => Side.Ct,
            Side.Ct => Side.Tr,
            _ => side,
        };
}
