/*
 * Plays two matches of ten clients in step with each other, one in peace and one in which the last
 * client calls and writes arbitrary things, and reports what the attack changed. The constructor
 * fills a match and waits until the other nine are playing. Play then steps both beds frame by
 * frame, calls Spoil before each frame of the besieged one, compares the processor time of the
 * nine, and lets Finish check their rooms, scores and logs. Failures gather in _failures, which
 * decides the return value.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Match;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>
/// Nine players and an attacker who sends all kinds of messages with any values. The match must end normally. A second match without an
/// attacker shows the normal cost of a frame.
/// </summary>
internal sealed class Siege : IDisposable
{
    private const int Players = 10;
    /// <summary>
    /// Both the index of the attacker, 9, and the number of the other clients, whose indices are 0
    /// to 8. Busy times are therefore divided by it.
    /// </summary>
    private const int Bad = Players - 1;
    private const double FrameTime = 1 / 30.0;

    /// <summary>How much more processor time each of the other clients may need for a frame, in milliseconds.</summary>
    private const double Tolerance = 0.1;

    /// <summary>Seconds until the attacker returns after a disconnection.</summary>
    private const double Absence = 5;

    private readonly MatchBed _bed;
    private readonly BadPlayer _bad = new(seed: 1);
    private readonly List<string> _failures = [];
    private readonly double _busyBefore;
    private int _returns;
    /// <summary>
    /// A duration in seconds of match time, not a moment. Spoil sets it back to 0 as soon as he is
    /// in the match again.
    /// </summary>
    private double _awaySince;

    private Siege(string mode, string level, bool isFair)
    {
        // Client i gets the seed 100 + i in both matches, so that they do not differ by their
        // seeds.
        _bed = new MatchBed(Players, mode, level, i => new AppOptions { Seed = 100 + i }) { IsPractice = true };
        _bed.Bench.FrameTime = FrameTime;
        for (var i = 0; i < Players; i++)
        {
            _bed[i].ForgivesErrors = true;
            _bed.Join(i);
            if (isFair || i != Bad)
                _bed[i].Do(() => new SceneObject("Mind", typeof(PracticeMind)).KeepAcrossScenes());
        }
        // Nobody steers the attacker's client in the besieged match, so his team has to be chosen
        // here, or he would stay without one.
        if (!isFair)
            TakeLastPlace();
        _bed.Until(() => Honest.All(i => _bed.State(i) is Playing or RoundPlaying), 300);
        // The field is still 0 here, so Busy gives the whole sum so far. From now on, joining and
        // loading no longer count.
        _busyBefore = Busy;
    }

    /// <summary>
    /// Waits until the other nine have teams, since the counts mean little before. With 4 Ct and 5
    /// Tr he joins Ct, with 5 and 4 he joins Tr, which makes it five against five.
    /// </summary>
    private void TakeLastPlace()
    {
        _bed.Until(() => Honest.All(i => _bed[i].Do(() => PhotonNetwork.player.GetTeam()) != Team.None));
        var players = _bed[Bad].Do(() => PhotonNetwork.playerList);
        _bed.Choose(Bad, players.GetCtPlayersCount() < players.GetTrPlayersCount() ? Team.Ct : Team.Tr);
    }

    private static IEnumerable<int> Honest => Enumerable.Range(0, Bad);

    /// <returns>1 if the attack had an effect.</returns>
    public static int Play(TextWriter output, string mode, string level, double minutes)
    {
        using var fair = new Siege(mode, level, isFair: true);
        using var siege = new Siege(mode, level, isFair: false);
        // Both matches run in turn, so that other programs affect them equally.
        var frames = (int)(minutes * 60 / FrameTime);
        // 1800 frames. The journal gets a line after frames 1799, 3599 and so on, as minute 1, 2
        // and so on.
        var minute = (int)(60 / FrameTime);
        for (var frame = 0; frame < frames; frame++)
        {
            fair._bed.Bench.Step();
            siege.Spoil(frame);
            siege._bed.Bench.Step();
            if (frame % minute == minute - 1)
                Tally.Journal($"minute {frame / minute + 1}: {fair.Tell(frame)}, besieged {siege.Tell(frame)}, {siege.Scores(0)}");
        }
        output.WriteLine($"A frame takes {fair.Tell(frames)}, beside one who spoils what he can {siege.Tell(frames)}.");
        // The tolerance holds for one client and one frame. For one minute, the nine may need 0.1
        // × 1800 × 9 = 1620 ms more in total.
        if (siege.Busy - fair.Busy > Tolerance * frames * Bad)
            siege._failures.Add($"Frames take {siege.Busy / fair.Busy - 1:0 %} longer.");
        siege.Finish();
        output.WriteLine($"He was thrown out {siege._returns} times. At the end: {siege.Scores(0)}");
        foreach (var failure in siege._failures)
            output.WriteLine(failure);
        return siege._failures.Count == 0 ? 0 : 1;
    }

    /// <summary>The processor time of the other clients since the start of the match, in milliseconds.</summary>
    private double Busy => Honest.Sum(i => _bed[i].Busy.TotalMilliseconds) - _busyBefore;

    private string Tell(int frames) => $"{Busy / frames / Bad:0.00} ms";

    private void Spoil(int frame)
    {
        // The time he needs to load counts as absence too, because there is no GameController yet.
        // If he is not back about 150 frames after Enter, he enters anew.
        if (!_bed[Bad].Do(() => PhotonNetwork.inRoom && GameController.HasInstance))
        {
            _awaySince += FrameTime;
            if (_awaySince < Absence)
                return;
            _awaySince = 0;
            _returns++;
            _bed.Enter(Bad);
            return;
        }
        _awaySince = 0;
        _bed[Bad]
            .Do(() =>
            {
                try
                {
                    // Once in ten seconds, and only while he has a body. The writing below happens
                    // six times a second.
                    if (frame % 300 == 0 && GameController.Instance.PlayerController is { IsInstantiated: true } body)
                        _bad.Lie(body);
                    _bad.CallAnything();
                    _bad.CallAnything();
                    if (frame % 5 == 0)
                        _bad.WriteAnything();
                }
                catch (Exception failure) when (failure is not OutOfMemoryException)
                {
                    // The attacker's own client can fail.
                    Tally.Journal($"he fails himself: {failure.Message.Split('\n')[0]}");
                }
            });
    }

    /// <summary>The attacker leaves, the match ends, and all others must agree on its result.</summary>
    private void Finish()
    {
        _bed[Bad].Quit();
        if (_bed.State(0) < Winners)
            _bed.End();
        // Looks for lost players before the wait below, which accepts a client that is out of the
        // room as finished.
        foreach (var i in Honest)
            if (!_bed[i].Do(() => PhotonNetwork.inRoom))
                _failures.Add($"Player {i} is out: {string.Join(", ", _bed.Exits(i))}");
        _bed.Until(() => Honest.All(i => _bed.State(i) >= Winners || !_bed[i].Do(() => PhotonNetwork.inRoom)), 120);
        _bed.Run(1);
        // The view of client 0 comes first and is the measure. Each different view is one failure,
        // however many clients share it.
        foreach (var other in Honest.Select(Scores).Distinct().Skip(1))
            _failures.Add($"Somebody sees another score: {other}");
        // Without digits, messages that differ only in an id or a position fall together. An error
        // that a client logs just once is tolerated.
        foreach (var i in Honest)
        foreach (var error in _bed[i].Errors.CountBy(WithoutNumbers).Where(error => error.Value > 1))
            _failures.Add($"Client {i} logs {error.Value} times: {error.Key}");
    }

    private static string WithoutNumbers(LogLine line) =>
        string.Concat(line.ToString().Split('\n')[0].Where(letter => !char.IsDigit(letter)));

    private string Scores(int viewer) =>
        _bed[viewer]
            .Do(() =>
                PhotonNetwork.inRoom
                    ? $"{PhotonNetwork.room!.GetTeamScore(Team.Ct)} : {PhotonNetwork.room!.GetTeamScore(Team.Tr)}, "
                        + string.Join(' ', PhotonNetwork.playerList.Select(player => $"{player.GetScore()}/{player.GetKills()}"))
                    : "out"
            );

    public void Dispose() => _bed.Dispose();
}
