using System.Globalization;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;

namespace Sim;

internal sealed record PlayedRound(Team Winner, MvpReason Reason, BombSiteType? Site, double Seconds);

/// <param name="Metres">The distance, or null if one of the players had already left.</param>
internal sealed record Kill(WeaponId Weapon, float? Metres);

/// <summary>What a player carried after buying.</summary>
internal sealed record Loadout(Team Team, int Round, WeaponId Gun, int Value, int MoneyLeft);

/// <summary>The sums over all matches of a run.</summary>
internal sealed class Tally
{
    /// <summary>The shortest and the longest good round, in seconds.</summary>
    private const int ShortRound = 50,
        LongRound = 100;

    /// <summary>In metres.</summary>
    private const float StreetWidth = 5;

    /// <summary>In earlier rounds, nobody has much money.</summary>
    private const int FirstRichRound = 4;

    private readonly List<string> _faults = [];
    private readonly List<PlayedRound> _rounds = [];
    private readonly List<Kill> _kills = [];
    private readonly List<Loadout> _loadouts = [];
    private readonly HashSet<Vector3> _passed = [];
    private readonly List<double> _waits = [];
    private int _looks,
        _walls,
        _spins,
        _pushes,
        _spawns,
        _seen,
        _inside,
        _lives,
        _shortLives;

    public List<string> Results { get; } = [];

    public Explosives Explosives { get; } = new();

    /// <summary>The results of the person among the bots, one for each match.</summary>
    public List<string> People { get; } = [];

    /// <summary>The places that players can reach.</summary>
    public IReadOnlyList<Vector3> Ways { get; set; } = [];

    public IReadOnlyList<PlayedRound> Rounds => _rounds;
    public IReadOnlyList<Kill> Kills => _kills;
    public IReadOnlyList<Loadout> Loadouts => _loadouts;

    /// <summary>Writes an event to the error output, for watching a long run.</summary>
    public static void Journal(string line) => Console.Error.WriteLine(line);

    public void Add(PlayedRound round)
    {
        _rounds.Add(round);
        Journal($"{round.Winner} {round.Reason} {round.Site?.ToString() ?? "-"} {round.Seconds:0}");
    }

    public void Add(Kill kill) => _kills.Add(kill);

    public void Add(Loadout loadout)
    {
        _loadouts.Add(loadout);
        Journal($"buy {loadout.Round} {loadout.Team} {loadout.Gun} {loadout.Value} {loadout.MoneyLeft}");
    }

    /// <summary>Records what a player is doing at the moment.</summary>
    public void Behave(bool facesWall, bool spins, bool pushes)
    {
        _looks++;
        _walls += facesWall ? 1 : 0;
        _spins += spins ? 1 : 0;
        _pushes += pushes ? 1 : 0;
    }

    /// <summary>Records where a player has appeared.</summary>
    public void Spawn(bool isSeen, bool isInside)
    {
        _spawns++;
        _seen += isSeen ? 1 : 0;
        _inside += isInside ? 1 : 0;
    }

    /// <summary>Records the end of a life in a match without rounds.</summary>
    public void End(bool isShort)
    {
        _lives++;
        _shortLives += isShort ? 1 : 0;
    }

    /// <summary>Records that a player has met an enemy after this many seconds alone.</summary>
    public void Meet(double seconds) => _waits.Add(seconds);

    /// <summary>Records that a player was at this place.</summary>
    public void Pass(Vector3 place) => _passed.Add(CellOf(place));

    private static Vector3 CellOf(Vector3 place) =>
        new(MathF.Round(place.X / StreetWidth), MathF.Round(place.Y / 3), MathF.Round(place.Z / StreetWidth));

    public bool HasFaults
    {
        get
        {
            lock (_faults)
                return _faults.Count > 0;
        }
    }

    /// <summary>Records an idle player, a fall out of the level, or an error in a log. Can be called on any thread.</summary>
    public void AddFault(string fault)
    {
        lock (_faults)
            _faults.Add(fault);
    }

    public void Print(TextWriter output, string title)
    {
        output.WriteLine($"\n{title}, guards : raiders {string.Join(", ", Results)}");
        foreach (var person in People)
            output.WriteLine($"The person's side : the other {person}");
        if (Rounds.Count > 0)
            PrintRounds(output);
        PrintGuns(output);
        Explosives.Print(output);
        if (_looks > 0)
            output.WriteLine(
                $"Of their lives they face a wall {Percent(_walls, _looks)}, spin {Percent(_spins, _looks)}, push a teammate {Percent(_pushes, _looks)}"
            );
        if (_spawns > 0)
            output.WriteLine(
                $"Of {_spawns} players who appear, {Percent(_seen, _spawns)} are in sight of an enemy, {_inside} inside another player"
            );
        if (_lives > 0)
            output.WriteLine($"Of {_lives} lives, {Percent(_shortLives, _lives)} end within three seconds");
        // Shorter waits are parts of the same fight.
        var waits = _waits.Where(seconds => seconds > 3).Order().ToArray();
        if (waits.Length > 0)
            output.WriteLine(
                $"A player meets the next enemy after {Median(waits):0} s, {waits.Count(seconds => seconds > 30)} of {waits.Length} times after more than 30 s, at most {waits[^1]:0} s"
            );
        var empty = Ways.Where(way => !_passed.Contains(CellOf(way))).ToArray();
        if (empty.Length > 0)
            output.WriteLine($"Nobody has been at {string.Join(", ", empty.Select(way => way.ToString("0")))}");
        string[] faults;
        lock (_faults)
            faults = [.. _faults];
        foreach (var fault in faults.CountBy(fault => fault).OrderByDescending(fault => fault.Value).Take(12))
            output.WriteLine($"  {fault.Value} x {fault.Key}");
    }

    private void PrintRounds(TextWriter output)
    {
        output.WriteLine($"Guards win {ShareOfGuards(Rounds)}");
        foreach (var site in Rounds.Where(round => round.Site != null).GroupBy(round => round.Site).OrderBy(site => site.Key))
            output.WriteLine($"  with the bomb at {site.Key}: {ShareOfGuards([.. site])}");
        foreach (var end in Rounds.CountBy(round => (round.Winner, round.Reason)).OrderByDescending(end => end.Value))
            output.WriteLine($"  {end.Key.Winner} {end.Key.Reason}: {end.Value}");
        var good = Rounds.Count(round => round.Seconds is >= ShortRound and <= LongRound);
        output.WriteLine(
            $"Rounds last {Median(Rounds.Select(round => round.Seconds)):0} s; {Percent(good, Rounds.Count)} of them {ShortRound} to {LongRound} s"
        );
        foreach (var team in Loadouts.Where(loadout => loadout.Round >= FirstRichRound).GroupBy(loadout => loadout.Team))
            output.WriteLine(
                $"{team.Key} have ${Median(team.Select(loadout => (double)loadout.MoneyLeft)):0} left from round {FirstRichRound} on, "
                    + $"{Percent(team.Sum(loadout => loadout.MoneyLeft), team.Sum(loadout => loadout.MoneyLeft + loadout.Value))} of what they own"
            );
    }

    private void PrintGuns(TextWriter output)
    {
        output.WriteLine("gun        kills  share  a round  metres");
        foreach (var gun in Kills.GroupBy(kill => kill.Weapon).OrderByDescending(gun => gun.Count()))
        {
            var carried = Loadouts.Count(loadout => loadout.Gun == gun.Key);
            var perRound = carried == 0 ? "" : ((float)gun.Count() / carried).ToString("0.00", CultureInfo.InvariantCulture);
            var metres = Median(gun.Where(kill => kill.Metres != null).Select(kill => (double)kill.Metres!));
            output.WriteLine($"{gun.Key, -10}{gun.Count(), 6}{Percent(gun.Count(), Kills.Count), 7}{perRound, 9}{metres, 8:0}");
        }
    }

    private static string ShareOfGuards(IReadOnlyList<PlayedRound> rounds) =>
        $"{Percent(rounds.Count(round => round.Winner == Team.Ct), rounds.Count)} of {rounds.Count}";

    private static string Percent(int part, int all) => $"{100.0 * part / all:0} %";

    private static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted.Length == 0 ? 0 : sorted[sorted.Length / 2];
    }
}
