namespace Korvanth.Zenk.Server.Matchmaking;

/// <summary>Creates two teams of equal size from waiting parties. Those who have waited longest come first.</summary>
/// <param name="mostSteps">How many parties may be tried for each one. Unusual parties could otherwise occupy the backend.</param>
internal sealed class Pairing(string profile, int teamSize, long now, int mostSteps)
{
    private const int FirstGap = 100;
    private const int GapPerSecond = 10;

    private readonly bool _isClanBattle = MatchmakingProfiles.IsOfClans(profile);

    // In test regions two players are enough for a match.
    private readonly bool _isAnySize = profile.StartsWith(MatchmakingProfiles.TestRegion);
    private int _steps;

    /// <summary>The number of players in each team if this party is the first.</summary>
    public int GetTeamSize(Party party) => _isAnySize || _isClanBattle ? party.Size : Math.Max(teamSize, party.Size);

    public IEnumerable<ProposedMatch> Find(List<Party> queue, Random dice)
    {
        foreach (var seed in queue.ToArray())
        {
            if (!queue.Contains(seed))
                continue;
            _steps = 0;
            var others = queue.Where(party => party != seed && IsNear(seed, party)).ToArray();
            if (Fill([seed], [], seed.Levels, others, 0, GetTeamSize(seed)) is not var (first, second, levels))
                continue;
            queue.RemoveAll(party => first.Contains(party) || second.Contains(party));
            yield return new ProposedMatch(first, second, levels[dice.Next(levels.Length)]);
        }
    }

    private (Party[] First, Party[] Second, string[] Levels)? Fill(
        Party[] first,
        Party[] second,
        IReadOnlySet<string> levels,
        Party[] others,
        int next,
        int size
    )
    {
        var (firstLeft, secondLeft) = (size - first.Sum(party => party.Size), size - second.Sum(party => party.Size));
        if (firstLeft == 0 && secondLeft == 0)
            return (first, second, [.. levels]);
        for (; next < others.Length && _steps < mostSteps; next++)
        {
            _steps++;
            var party = others[next];
            var shared = levels.Intersect(party.Levels).ToHashSet();
            if (shared.Count == 0)
                continue;
            if (
                party.Size <= secondLeft
                && MayOppose(first[0], party)
                && Fill(first, [.. second, party], shared, others, next + 1, size) is { } found
            )
                return found;
            if (party.Size <= firstLeft && !_isClanBattle && Fill([.. first, party], second, shared, others, next + 1, size) is { } other)
                return other;
        }
        return null;
    }

    private bool MayOppose(Party one, Party other) => !_isClanBattle || one.Seekers[0].ClanId != other.Seekers[0].ClanId;

    // The allowed difference in skill grows with the waiting time.
    private bool IsNear(Party one, Party other) =>
        Math.Abs(one.Rating - other.Rating) <= FirstGap + GapPerSecond * (now - Math.Min(one.QueuedAt, other.QueuedAt)) / 1000;
}
