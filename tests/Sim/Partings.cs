/*
 * Checks that a match survives the loss of its first player. The static Play picks a moment and a
 * way to part for every match, and runs it in a new instance with its own bed. The other Play
 * brings the match to that moment, parts the first client and then steps the bench while Watch
 * measures how long finished states linger. FindFaults judges the outcome at last, and needs the
 * state that was noted right after the parting.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Match;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>
/// The first player of a match leaves, dies with their process or loses the connection, in one state after another. The others must go on at
/// once and agree on everything.
/// </summary>
internal sealed class Partings : IDisposable
{
    private const int Players = 6;
    private const int First = 0;
    private const double FrameTime = 1 / 30.0;

    /// <summary>Seconds for which the others are watched afterwards, and after which even the longest state must be over.</summary>
    private const double Aftermath = 30,
        LongestState = 200;

    /// <summary>Seconds for which a state that is over can last, because nobody ends it.</summary>
    private const double LongestStandstill = 5;

    /// <summary>
    /// The names appear in the report, as in "The first player Leaves while buying". The static
    /// Play casts a remainder of 3 to this type, so a further way also needs a change there.
    /// </summary>
    private enum Way
    {
        Leaves,
        IsKilled,
        LosesTheLine,
    }

    /// <summary>
    /// The order matters: the instance method Play treats index 0 as the loading moment, and the
    /// indices above 6 as those at the end of the match. A moment that is inserted shifts these
    /// numbers.
    /// </summary>
    private static readonly (string Name, byte[] States)[] _moments =
    [
        ("while all others load", [WaitingForPlayers]),
        ("in the warm-up", [Warmup, RoomFill]),
        ("while buying", [RoundStarting]),
        ("in a round", [RoundPlaying]),
        ("with a planted bomb", [BombPlanted]),
        ("after a round", [RoundEnd]),
        ("at half-time", [SwapCountdown]),
        ("in the last round", [RoundPlaying]),
        ("on the result screen", [Statistics]),
    ];

    private readonly MatchBed _bed;
    /// <summary>
    /// By client: the time at which its state was last seen unfinished or new. The entry of the
    /// first client stays unused, as Watch is called for the others.
    /// </summary>
    private readonly double[] _overSince = new double[Players];
    private readonly byte[] _states = new byte[Players];
    /// <summary>
    /// Seconds since the parting. The time that passes while the clients join and reach the moment
    /// is not included.
    /// </summary>
    private double _now;
    private double _standstill;

    private Partings(int seed)
    {
        _bed = new MatchBed(Players, "RankedDefuse", "Saltgate", i => new AppOptions { Seed = seed * 100 + i })
        {
            GameType = GameType.Private,
            IsPractice = true,
        };
        _bed.Bench.FrameTime = FrameTime;
        for (var i = 0; i < Players; i++)
            _bed[i].ForgivesErrors = true;
    }

    private static IEnumerable<int> Others => Enumerable.Range(1, Players - 1);

    /// <returns>1 if a match did not go on.</returns>
    public static int Play(TextWriter output, int matches, int seed)
    {
        var bad = 0;
        for (var match = seed; match < seed + matches; match++)
        {
            // Every way meets every moment once in 27 matches.
            var (moment, way) = (match % _moments.Length, (Way)((match / _moments.Length + match) % 3));
            var (name, states) = _moments[moment];
            using var partings = new Partings(match);
            string[] faults;
            try
            {
                faults = partings.Play(moment, states, way);
            }
            catch (Exception failure)
            {
                // A match that throws, for example because a moment is not reached, counts as bad
                // with the first line of the message, and the next match still runs.
                faults = [failure.Message.Split('\n')[0]];
            }
            bad += faults.Length > 0 ? 1 : 0;
            output.WriteLine(
                $"{(faults.Length == 0 ? "good" : "BAD ")} The first player {way} {name}. A state stood still for {partings._standstill:0.0} s. {string.Join("; ", faults)}"
            );
        }
        output.WriteLine($"{matches - bad} of {matches} matches went on.");
        return bad == 0 ? 0 : 1;
    }

    private string[] Play(int moment, byte[] states, Way way)
    {
        Join(First);
        foreach (var i in Others)
            if (moment == 0)
                BeginToLoad(i);
            else
                Join(i);
        if (moment == 0)
            Part(way);
        else
        {
            // Half-time, the last round and the result screen would take many rounds to reach, so
            // the score or the round is set instead. Moment 6 goes to half-time, 7 and 8 to the
            // end.
            if (states is [SwapCountdown] or [Statistics] || moment == 7)
                Skip(toEnd: moment > 6);
            _bed.Until(() => states.Contains(_bed.State(First)), 900);
            _bed.Run(1.5);
            Part(way);
        }
        var before = States();
        // Watches for at least 30 s. After that it goes on only while the others are still in the
        // states they had at the parting, and gives up at 200 s.
        for (; _now < Aftermath || _now < LongestState && States() == before; _now += FrameTime)
        {
            _bed.Bench.Step();
            foreach (var i in Others)
                Watch(i);
        }
        // FindFaults is a lazy iterator. Spreading it into an array runs it now, while the bed
        // still exists.
        return [.. FindFaults(before, way)];
    }

    private void Join(int i)
    {
        _bed.Join(i);
        AddMind(i);
    }

    /// <summary>Enters the room while the others that load stand still, so that nobody can finish.</summary>
    private void BeginToLoad(int i)
    {
        _bed.Enter(
            i,
            step: () =>
            {
                // This replaces the step of the whole bench: the clock moves by one frame, and
                // only the first client, the one that enters and the rooms run.
                _bed.Bench.Skip(TimeSpan.FromSeconds(FrameTime));
                _bed[First].Step();
                _bed[i].Step();
                _bed.Bench.Rooms.Step();
            }
        );
        AddMind(i);
    }

    private void AddMind(int i) => _bed[i].Do(() => new SceneObject("Mind", typeof(PracticeMind)).KeepAcrossScenes());

    /// <summary>Continues with the last round of the first half or of the match.</summary>
    private void Skip(bool toEnd)
    {
        _bed.Until(() => _bed.State(First) == RoundPlaying, 300);
        _bed[First]
            .Do(() =>
            {
                // Half of the rounds for each team leaves one round to decide the match. With 10
                // rounds, the score becomes 5 : 5, or the round becomes 5 for half-time.
                var half = GameController.Instance.MaxRounds / 2;
                PhotonNetwork.room!.SetCustomProperties(
                    toEnd ? new() { [MatchKeys.TrScore] = half, [MatchKeys.CtScore] = half } : new() { [MatchKeys.Round] = half }
                );
            });
    }

    private void Part(Way way)
    {
        if (way == Way.Leaves)
        {
            _bed[First].Do(() => GameManager.Instance.Leave(gameFinished: false));
            return;
        }
        // Both remaining ways cut the connection without a farewell. A killed client also quits,
        // while one that loses the line keeps running and is compared with the others later.
        Bench.PullCable(_bed[First].Do(() => PhotonNetwork.Client));
        if (way == Way.IsKilled)
            _bed[First].Quit();
    }

    /// <summary>
    /// Clients that agree give a single number, others give several in the order of the clients.
    /// Any change in this text counts as progress.
    /// </summary>
    private string States() => string.Join(' ', Others.Select(i => _bed.State(i)).Distinct());

    private void Watch(int i)
    {
        var (state, isOver) = _bed[i]
            .Do(() =>
                PhotonNetwork.inRoom && GameController.HasInstance && GameController.Instance.CurrentState is { } current
                    ? (current.Id, current.IsFinished())
                    : ((byte)0, false)
            );
        // The clock restarts while the state is unfinished or when a new one begins. A state that
        // is finished from 12 s to 14.5 s thus gives a standstill of 2.5 s. A client outside the
        // room reports an unfinished state 0 and adds nothing.
        if (!isOver || state != _states[i])
            _overSince[i] = _now;
        _states[i] = state;
        _standstill = Math.Max(_standstill, _now - _overSince[i]);
    }

    private IEnumerable<string> FindFaults(string before, Way way)
    {
        if (_standstill > LongestStandstill)
            yield return "the match stood still";
        // The match counts as over only if all others have left it with the single exit
        // "finished". Then there is no common state left to compare, and only a standstill can be
        // a fault.
        var isOver = Others.All(i => _bed.Exits(i) is ["finished"]);
        if (!isOver && States() == before)
            yield return $"it is still in state {before}";
        if (isOver)
            yield break;
        // A client that only lost its line must see the same match as the others again. Client 1
        // is the reference and is not compared with itself.
        var viewers = way == Way.LosesTheLine ? Enumerable.Range(0, Players) : Others;
        foreach (var i in viewers.Where(i => i != 1))
        foreach (var difference in Sight.Compare(_bed, 1, i))
            yield return $"client {i} sees {difference}";
    }

    public void Dispose() => _bed.Dispose();
}
