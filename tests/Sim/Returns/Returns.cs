using Korvanth.Rooms.Match;

namespace Sim;

/// <summary>
/// A player loses the connection for some seconds, again and again. Afterwards they must have and see the same as a teammate who has done the
/// same and stayed, and a newcomer must see the same room.
/// </summary>
internal static class Returns
{
    private const int Players = 6;

    /// <summary>In seconds. After 15, the connection is over, and the game opens a new one.</summary>
    private const double Shortest = 0.5,
        ConnectionEnd = 15,
        Longest = 18;

    private static readonly (string Mode, string Level)[] _matches =
    [
        (ModeNames.Defuse, "Saltgate"),
        (ModeNames.DeathMatch, "MerryYard"),
        (ModeNames.ArmsRace, "MerryYard"),
        (ModeNames.RankedDefuse, "VesperHill"),
        (ModeNames.CaptureTheFlag, "SaltPans"),
        (ModeNames.KingOfTheHill, "LanternHall"),
        (ModeNames.Escalation, "Saltgate"),
        (ModeNames.PumpkinMayhem, "VesperHill"),
        (ModeNames.WinterHat, "Candlemere"),
        (ModeNames.Arcade, "MerryYard"),
        (ModeNames.SniperDuel, "SaltPans"),
        (ModeNames.ClanRankedDefuse, "Candlemere"),
        (ModeNames.Training, "TargetYard"),
    ];

    /// <returns>1 if somebody has missed or got something.</returns>
    public static int Play(TextWriter output, int matches, int seed)
    {
        var found = new List<(string Mode, string Kind)>();
        var bad = 0;
        for (var match = seed; match < seed + matches; match++)
        {
            var (mode, level) = _matches[match % _matches.Length];
            var report = new List<string>();
            var differences = Play(mode, level, match, report);
            bad += differences.Length > 0 ? 1 : 0;
            found.AddRange(differences.Select(difference => (mode, difference.Kind)).Distinct());
            output.WriteLine($"{(differences.Length == 0 ? "good" : "BAD ")} {match} {mode}: {string.Join("; ", report)}");
        }
        foreach (var (kind, count) in found.CountBy(one => one).OrderByDescending(one => one.Value))
            output.WriteLine($"{count} x {kind.Mode}: {kind.Kind}");
        output.WriteLine($"In {matches - bad} of {matches} matches, whoever returned was like whoever stayed.");
        return bad == 0 ? 0 : 1;
    }

    private static Difference[] Play(string mode, string level, int seed, List<string> report)
    {
        var dice = new Random(seed);
        var all = new List<Difference>();
        try
        {
            var turn = seed / _matches.Length;
            // Only ranked matches among friends differ from public ones.
            var isPublic = !ModeNames.IsRanked(mode) || turn % 2 == 0;
            using var stage = new Stage(mode == ModeNames.Training ? 1 : Players, mode, level, seed, isPublic);
            // Only long matches bring rewards, but they also take longer here.
            stage.Begin(isLong: isPublic && turn % 3 == 0);
            // The first player is the master client.
            var cast = new Cast(stage, returner: dice.Next(3) == 0 ? 0 : dice.Next(stage.Everybody.Count()));
            foreach (var moment in Choose(stage, ModeNames.IsRanked(mode) ? turn / 2 : turn, dice))
            {
                if (moment.EndsMatch && !cast.IsAlone && !stage.KeepsPlaces)
                    all.AddRange(CompareWithNewcomer(stage, cast, report));
                if (moment.Side != Team.None && stage.TeamOf(cast.Returner) != moment.Side)
                    cast = new Cast(stage, returner: cast.Rivals[0]);
                cast.Actor = dice.Next(2) == 0 ? cast.Friend : cast.Rivals.FirstOrDefault();
                var interruption = Plan(moment, cast, dice);
                report.Add($"{interruption}");
                var differences = interruption.Play(stage, cast);
                all.AddRange(differences);
                report[^1] += differences.Length == 0 ? "" : $" -> {string.Join(", ", differences.AsEnumerable())}";
            }
        }
        catch (Exception failure)
        {
            all.Add(new("stuck", failure.Message.Split('\n')[0]));
            report.Add($"{all[^1]}");
        }
        return [.. all];
    }

    private static IEnumerable<Difference> CompareWithNewcomer(Stage stage, Cast cast, List<string> report)
    {
        if (stage.CompareWithNewcomer(cast.Returner) is not { Length: > 0 } facts)
            yield break;
        yield return new("a newcomer's view of the room", $"{facts.Length} facts, such as {facts[0]}");
        report.Add($"a newcomer sees {facts.Length} other facts, such as {facts[0]}");
    }

    /// <summary>Two moments during the match, and one that ends it. After some matches of a mode, all have had their turn.</summary>
    private static Moment[] Choose(Stage stage, int turn, Random dice)
    {
        var (moments, ends) = (Moment.Of(stage), Moment.EndsOf(stage));
        return [moments[turn * 2 % moments.Length], moments[(turn * 2 + 1) % moments.Length], ends[dice.Next(ends.Length)]];
    }

    private static Interruption Plan(Moment moment, Cast cast, Random dice)
    {
        var seconds = dice.Next(5) < 2 ? Between(ConnectionEnd, Longest) : Between(Shortest, ConnectionEnd);
        var until = moment.NeedsConnection
            ? -Between(0.1, 0.4)
            : dice.Next(3) switch
            {
                0 => Between(-0.3, 0.3),
                1 => seconds + Between(-0.3, 0.3),
                _ => Between(0, seconds),
            };
        var cuts = new List<(int Player, double From, double To)> { (cast.Returner, 0, seconds) };
        // The results are soon over.
        switch (moment.EndsMatch ? 2 : dice.Next(4))
        {
            case 0:
                var again = seconds + Between(0.2, 3);
                cuts.Add((cast.Returner, again, again + Between(Shortest, Longest)));
                break;
            case 1 when !cast.IsAlone:
                var from = Between(0, seconds);
                cuts.Add((cast.Rivals[2], from, from + Between(Shortest, Longest)));
                break;
        }
        return new Interruption(moment, until, [.. cuts]);

        double Between(double least, double most) => least + dice.NextDouble() * (most - least);
    }
}
