using System.Globalization;
using Sim;

// Bots play whole matches, much faster than real time, and the matches are added up.
//   dotnet run -c Release --project tests/Sim -- Defuse Saltgate 6 20 1    mode, map, players, matches, first seed
//     ... 0.2                    one of them is a person of this skill, from 0 to 1, and the bots follow it
//   dotnet run -c Release --project tests/Sim -- evening ArmsRace 4 5 1    mode, players, matches in a row, seed: one person, from the menu
//     ... 60 pictures 1024x768    ends matches after 60 seconds, and keeps pictures of the screen
//   dotnet run -c Release --project tests/Sim -- siege DeathMatch MerryYard 10    mode, map, minutes: nine players and an attacker
//   dotnet run -c Release --project tests/Sim -- partings 27 1             matches, first seed: the first player leaves, crashes or loses the line
//   dotnet run -c Release --project tests/Sim -- returns 100 1             matches, first seed: do players who lose the line have the same as others?
//   dotnet run -c Release --project tests/Sim -- newcomers Defuse Saltgate 6 40 1    mode, map, players, newcomers, seed: do they see the same?
//   dotnet run -c Release --project tests/Sim -- follow Defuse Saltgate 6 1    mode, map, players, seed: what one bot does in a match
//     ... pictures               and a folder for what it sees
//   dotnet run -c Release --project tests/Sim -- tour Saltgate 5           one player walks to every fifth way point
var output = Console.Out;

// Otherwise, the logs of all clients would be between the results.
Console.SetOut(TextWriter.Null);
switch (args)
{
    case ["tour", var level, var step]:
        return Tour.Walk(output, level, int.Parse(step));
    case ["follow", var mode, var level, var players, var seed, .. { Length: < 2 } folder]:
        PlayedMatch.Play(
            mode,
            level,
            int.Parse(players),
            int.Parse(seed),
            new Tally(),
            keepDiary: (client, mind) => new Diary(client, mind, output, folder is [var pictures] ? pictures : null)
        );
        return 0;
    case ["siege", var mode, var level, var minutes]:
        return Siege.Play(output, mode, level, double.Parse(minutes, CultureInfo.InvariantCulture));
    case ["partings", var matches, var seed]:
        return Partings.Play(output, int.Parse(matches), int.Parse(seed));
    case ["returns", var matches, var seed]:
        return Returns.Play(output, int.Parse(matches), int.Parse(seed));
    case ["newcomers", var mode, var level, var players, var count, var seed]:
        return Newcomers.Join(output, mode, level, int.Parse(players), int.Parse(count), int.Parse(seed));
    case ["evening", .. { Length: > 3 } plan]:
        return Evening.Play(output, EveningPlan.Parse(plan));
    case [var mode, var level, var players, var matches, var seed, .. { Length: < 2 } person]:
        var tally = new Tally();
        for (var match = 0; match < int.Parse(matches); match++)
        {
            PlayedMatch.Play(
                mode,
                level,
                int.Parse(players),
                int.Parse(seed) + match,
                tally,
                person is [var skill] ? float.Parse(skill) : null
            );
            tally.Print(output, $"{mode} in {level}");
        }
        return 0;
    default:
        Console.Error.WriteLine(
            "Say: MODE MAP PLAYERS MATCHES SEED [SKILL], or: evening MODE PLAYERS MATCHES SEED [SECONDS [FOLDER [SIZE]]], or: follow MODE MAP PLAYERS SEED [FOLDER], or: siege MODE MAP MINUTES, or: partings MATCHES SEED, or: returns MATCHES SEED, or: newcomers MODE MAP PLAYERS COUNT SEED, or: tour MAP STEP"
        );
        return 2;
}
