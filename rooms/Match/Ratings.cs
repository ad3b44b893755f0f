/*
 * Turns the outcome of a ranked match into new ratings, ranks and counters with an Elo formula.
 * The constructor does the work for the players: it first finds the side of each clan, because
 * team averages prefer a clan's rating, and then stores one result per player. Of hands out these
 * results, and PlayerStats builds the values to save from them. ClanStats works out the clans'
 * values when it is enumerated, with the same helpers. Old values must stay unchanged until
 * PlayerStats has run, since it reads the counters again through the delegate.
 */
using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>The result of a player. The client reads these names.</summary>
internal sealed record RankResult
{
    /// <summary>
    /// False if the match had too few rounds to count. The other values are filled even then, with
    /// a change of 0.
    /// </summary>
    public bool IsSuccessful { get; init; } = true;
    public int RankNew { get; init; }
    public int RankOld { get; init; }
    public int CalibrationMatchCount { get; init; }
    public int CalibrationMatchesPlayed { get; init; }
    /// <summary>
    /// The clan's new rating if the player's clan is known, otherwise the player's own. RankNew,
    /// RankOld and CalibrationMatchesPlayed follow the same choice.
    /// </summary>
    public int Mmr { get; init; }
    public int DeltaMmr { get; init; }
    /// <summary>
    /// This array and the next two have one entry per round, in the order of the rounds.
    /// </summary>
    public float[] MmrPerRound { get; init; } = [];
    public int[] PlayersPerRound { get; init; } = [];
    public int[] EnemiesPerRound { get; init; } = [];
    /// <summary>
    /// Both sums add up the players' own ratings, even in matches between clans.
    /// </summary>
    public int PlayerTeamSumMmr { get; init; }
    public int EnemyTeamSumMmr { get; init; }
    public int[] PlayerTeamRanks { get; init; } = [];
    public int[] EnemyTeamRanks { get; init; } = [];

    // Only in matches between clans:
    public int? PlayerClanMmr { get; init; }
    public int? EnemyClanMmr { get; init; }
    public int? PlayerClanRank { get; init; }
    public int? EnemyClanRank { get; init; }
}

/// <summary>Computes how a ranked match changes the ratings of its players. Unexpected results change them more.</summary>
internal sealed class Ratings
{
    /// <summary>
    /// The factor of the Elo formula. Between equal teams a win brings half of it, 25 points, and a
    /// loss costs as much.
    /// </summary>
    private const int LargestChange = 50;

    /// <summary>Shorter matches change nothing. Somebody with two accounts could otherwise surrender to themselves again and again.</summary>
    private const int FewestRounds = 3;

    private readonly RoomServerOptions _options;
    private readonly Hashtable _outcome;
    private readonly List<PlayedRound> _rounds;
    private readonly Participant[] _players;
    private readonly Func<string, string, int, int> _stat;
    /// <summary>
    /// Kept apart from _clans, because a match stays one between clans even if a clan is missing
    /// there.
    /// </summary>
    private readonly bool _isOfClans;

    /// <summary>A clan that has been deleted is missing.</summary>
    private readonly Dictionary<Side, ClanStats> _clans = [];
    private readonly Dictionary<string, RankResult> _results = [];

    /// <param name="stat">Returns a player's statistic by user id and name, or the given default value.</param>
    /// <param name="clans">Null in matches between single players.</param>
    public Ratings(
        RoomServerOptions options,
        Hashtable outcome,
        List<PlayedRound> rounds,
        Participant[] players,
        Func<string, string, int, int> stat,
        ClanStats[]? clans
    )
    {
        (_options, _outcome, _rounds, _players, _stat) = (options, outcome, rounds, players, stat);
        _isOfClans = clans != null;
        // A clan gets the side of the first player found among its members. If none of its members
        // played, it is left out, and the code treats it like a deleted one.
        foreach (var clan in clans ?? [])
            if (players.FirstOrDefault(player => clan.Members.Any(member => member.UserId == player.UserId)) is { } one)
                _clans[one.Side] = clan;
        // Must come after the clans are assigned: Rate and Mean look them up, and would otherwise
        // fall back to the players' own ratings.
        foreach (var player in players)
            _results[player.UserId] = Rate(player);
    }

    private bool Counts => _rounds.Count >= FewestRounds;

    /// <summary>
    /// Null for somebody who was not among the players.
    /// </summary>
    public RankResult? Of(string userId) => _results.GetValueOrDefault(userId);

    /// <summary>
    /// The values are new totals, not differences. A match that does not count gives an empty
    /// array, so nothing is there to be saved.
    /// </summary>
    public PlayerStats[] PlayerStats() => Counts ? [.. _players.Select(player => new PlayerStats(player.UserId, NewStats(player)))] : [];

    /// <summary>
    /// An iterator: nothing is computed, and Counts is not checked, before the caller enumerates
    /// it.
    /// </summary>
    public IEnumerable<ClanStats> ClanStats()
    {
        if (!Counts)
            yield break;
        foreach (var (side, clan) in _clans)
        {
            // The clan's change depends on the result alone. A member who left does not turn a win
            // of the clan into a loss.
            var (mmr, rank, played) = OfClan(clan, Change(side, hasLeft: false));
            // Score returns exactly 0, 0.5 or 1, so comparing with == works. A draw is no win and
            // brings the smaller amount of experience.
            var isWin = Score(side) == 1;
            // The copy holds just the ranked values set here, again as new totals, and no members.
            yield return clan with
            {
                Values = new()
                {
                    [StatKeys.ClanCurrentMmr] = mmr,
                    [StatKeys.ClanRank] = rank,
                    [StatKeys.ClanBestRank] = Math.Max(rank, clan.Values.GetValueOrDefault(StatKeys.ClanBestRank, StatKeys.NoRank)),
                    [StatKeys.ClanPlayedMatches] = clan.Values.GetValueOrDefault(StatKeys.ClanPlayedMatches) + 1,
                    [StatKeys.ClanWonMatches] = clan.Values.GetValueOrDefault(StatKeys.ClanWonMatches) + (isWin ? 1 : 0),
                    [StatKeys.ClanCalibrationMatches] = played,
                    [StatKeys.ClanXp] = clan.Values.GetValueOrDefault(StatKeys.ClanXp) + (isWin ? 100 : 50),
                },
                Members = [],
            };
        }
    }

    private RankResult Rate(Participant player)
    {
        var own = player.Side;
        var enemy = Participants.Opposite(own);
        // Somebody who did not stay is rated as a loser, even if their team won or drew.
        var delta = Change(own, player.Status != LeavingStatus.Stayed);
        // The player's side in each round, because teams can differ from round to round. A round
        // without the player gives Side.None, the default of the enum.
        var rounds = _rounds.Select(round => round.Sides.GetValueOrDefault(player.UserId)).ToArray();
        var result = new RankResult
        {
            IsSuccessful = Counts,
            CalibrationMatchCount = _options.CalibrationMatches,
            DeltaMmr = delta,
            MmrPerRound = PerRound(rounds, delta),
            PlayersPerRound = [.. _rounds.Select((round, i) => round.Sides.Values.Count(side => side == rounds[i]))],
            EnemiesPerRound = [.. _rounds.Select((round, i) => round.Sides.Values.Count(side => side == Participants.Opposite(rounds[i])))],
            PlayerTeamSumMmr = Mmrs(own).Sum(),
            EnemyTeamSumMmr = Mmrs(enemy).Sum(),
            PlayerTeamRanks = Ranks(own),
            EnemyTeamRanks = Ranks(enemy),
        };
        // With a known clan, the result shows the clan's rating and rank. Without one, the code
        // below uses the player's own values.
        if (_clans.TryGetValue(own, out var clan))
        {
            var (mmr, rank, played) = OfClan(clan, delta);
            // If the enemy clan is missing, the result shows the values of a clan that has not
            // played yet.
            var other = _clans.TryGetValue(enemy, out var theirs)
                ? OfClan(theirs, Change(enemy, false))
                : (StatKeys.FirstMmr, StatKeys.NoRank, 0);
            return result with
            {
                Mmr = mmr,
                RankNew = rank,
                RankOld = clan.Values.GetValueOrDefault(StatKeys.ClanRank, StatKeys.NoRank),
                CalibrationMatchesPlayed = played,
                PlayerClanMmr = mmr,
                PlayerClanRank = rank,
                EnemyClanMmr = other.Item1,
                EnemyClanRank = other.Item2,
            };
        }
        // A rating cannot fall below zero: 10 with a change of -25 becomes 0.
        var newMmr = Math.Max(0, MmrOf(player) + delta);
        // Stops at the number of calibration matches. If that is 10, a player with 9 gets 10 here,
        // and RankAt gives them a rank in the same match.
        var calibrated = Math.Min(_options.CalibrationMatches, _stat(player.UserId, StatKeys.CalibrationMatches, 0) + (Counts ? 1 : 0));
        return result with
        {
            Mmr = newMmr,
            RankOld = _stat(player.UserId, StatKeys.Rank, StatKeys.NoRank),
            RankNew = RankAt(newMmr, calibrated),
            CalibrationMatchesPlayed = calibrated,
        };
    }

    private Dictionary<string, int> NewStats(Participant player)
    {
        // A player who left gets no win, whatever their team achieved.
        var isWin = Score(player.Side) == 1 && player.Status == LeavingStatus.Stayed;
        int Plus(string name, int more) => _stat(player.UserId, name, 0) + more;
        // Matches between clans change only the member's counters. The player's own rating and
        // rank stay as they are, even if Rate had to use them because the clan is missing.
        if (_isOfClans)
            return new()
            {
                [StatKeys.MemberXp] = Plus(StatKeys.MemberXp, isWin ? 100 : 50),
                [StatKeys.MemberPlayedMatches] = Plus(StatKeys.MemberPlayedMatches, 1),
                [StatKeys.MemberWonMatches] = Plus(StatKeys.MemberWonMatches, isWin ? 1 : 0),
            };
        var result = _results[player.UserId];
        // NoRank is -1 and so lower than any real rank, which lets Math.Max find the best rank
        // without a special case.
        return new()
        {
            [StatKeys.CurrentMmr] = result.Mmr,
            [StatKeys.Rank] = result.RankNew,
            [StatKeys.BestRank] = Math.Max(result.RankNew, _stat(player.UserId, StatKeys.BestRank, StatKeys.NoRank)),
            [StatKeys.PlayedMatches] = Plus(StatKeys.PlayedMatches, 1),
            [StatKeys.WonMatches] = Plus(StatKeys.WonMatches, isWin ? 1 : 0),
            [StatKeys.CalibrationMatches] = result.CalibrationMatchesPlayed,
        };
    }

    /// <summary>
    /// Gives the rating change of one side, 0 if the match does not count. With 1000 against 1400,
    /// the expected score is 1 / (1 + 10) = 0.09, so a win brings 45 points and a loss costs 5.
    /// </summary>
    private int Change(Side own, bool hasLeft)
    {
        if (!Counts)
            return 0;
        var expected = 1 / (1 + Math.Pow(10, (Mean(Participants.Opposite(own)) - Mean(own)) / 400));
        var score = hasLeft ? 0 : Score(own);
        // Rounding away from zero treats gains and losses alike: 2.5 becomes 3, and -2.5 becomes
        // -3.
        return (int)Math.Round(LargestChange * (score - expected), MidpointRounding.AwayFromZero);
    }

    /// <summary>
    /// The draw is checked first, so a winner that is also set has no effect then. If there is no
    /// draw and no winner stored as a byte, both sides get 0.
    /// </summary>
    private double Score(Side side) =>
        _outcome[MatchKeys.IsDraw] is true ? 0.5
        : _outcome[MatchKeys.Team] is byte winner && winner == (byte)side ? 1
        : 0;

    /// <summary>
    /// Prefers the clan's rating, then the average of the players. The length is checked because
    /// Average throws on an empty array.
    /// </summary>
    private double Mean(Side side) =>
        _clans.TryGetValue(side, out var clan) ? clan.Values.GetValueOrDefault(StatKeys.ClanCurrentMmr, StatKeys.FirstMmr)
        : Mmrs(side) is { Length: > 0 } all ? all.Average()
        : StatKeys.FirstMmr;

    private int[] Mmrs(Side side) => [.. _players.Where(player => player.Side == side).Select(MmrOf)];

    private int[] Ranks(Side side) =>
        [.. _players.Where(player => player.Side == side).Select(player => _stat(player.UserId, StatKeys.Rank, StatKeys.NoRank))];

    private int MmrOf(Participant player) => _stat(player.UserId, StatKeys.CurrentMmr, StatKeys.FirstMmr);

    /// <summary>
    /// Used for both the players' results and the clans' saved values, so that the rules for limits
    /// and calibration are the same.
    /// </summary>
    private (int Mmr, int Rank, int Played) OfClan(ClanStats clan, int delta)
    {
        var mmr = Math.Max(0, clan.Values.GetValueOrDefault(StatKeys.ClanCurrentMmr, StatKeys.FirstMmr) + delta);
        var played = Math.Min(
            _options.CalibrationMatches,
            clan.Values.GetValueOrDefault(StatKeys.ClanCalibrationMatches) + (Counts ? 1 : 0)
        );
        return (mmr, RankAt(mmr, played), played);
    }

    /// <summary>
    /// The bounds must rise, and each is the first rating above its rank. With bounds 1000, 1200
    /// and 1500, a rating of 999 gives rank 0 and 1000 gives rank 1. From 1500 on no bound is
    /// found, and the last rank, 2, applies.
    /// </summary>
    private int RankAt(int mmr, int matchesPlayed)
    {
        if (matchesPlayed < _options.CalibrationMatches)
            return StatKeys.NoRank;
        var rank = Array.FindIndex(_options.RankBounds, bound => mmr < bound);
        return rank >= 0 ? rank : _options.RankBounds.Length - 1;
    }

    /// <summary>Each round counts one point up or down. The rest is divided equally, so that the sum equals the whole change.</summary>
    private float[] PerRound(Side[] played, int delta)
    {
        // A round without the player gives no point, but still gets its share below.
        var points = _rounds
            .Select(
                (round, i) =>
                    played[i] is Side.None ? 0
                    : round.Winner == played[i] ? 1
                    : -1
            )
            .ToArray();
        // With a change of 25 and three of four rounds won, the points sum to 2 and the share is
        // 23 / 4 = 5.75. The won rounds then show 6.75 and the lost one 4.75, together 25. The
        // cast keeps the fraction.
        var share = points.Length == 0 ? 0 : (delta - points.Sum()) / (float)points.Length;
        return [.. points.Select(point => point + share)];
    }
}
