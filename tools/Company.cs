/*
 * Runs several complete game instances in one process to give a tester company and to measure
 * their cost. Keep reads the words, the constructor starts one App per player, and Run steps them
 * one after another on a single thread until the time is over, then disposes of them. The game
 * state is reached through statics such as InputState.Current, so code must enter an App before it
 * touches them.
 */
using System.Diagnostics;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Tools;
using Korvanth.Workshop;

namespace Korvanth.Tools;

/// <summary>Players without a window. They join a player who tests the same level on this machine, and run around at random.</summary>
internal sealed class Company
{
    private const int FramesPerSecond = 60;

    private static readonly TimeSpan _report = TimeSpan.FromSeconds(10);
    private static readonly Key[] _keys = [Key.W, Key.A, Key.S, Key.D, Key.Space, Key.LeftControl];

    private readonly App[] _clients;
    private readonly Random _dice = new();

    private Company(int count, string level) =>
        _clients = [
            .. Enumerable
                .Range(0, count)
                .Select(_ =>
                {
                    var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create() });
                    // Left again when the lambda returns, so the next client does not start inside
                    // this one.
                    using var entered = app.Enter();
                    Recipes.Open();
                    LevelTesting.Begin(LevelCatalog.GetLevel(level));
                    return app;
                }),
        ];

    public static bool Keep(Studio _, string[] words)
    {
        // Expects a count, seconds and perhaps a level: "8 60" runs eight players for a minute in
        // Saltgate.
        if (
            words is not [var count, var seconds, .. var rest]
            || !int.TryParse(count, out var people)
            || !int.TryParse(seconds, out var time)
        )
            return false;
        new Company(people, rest.FirstOrDefault("Saltgate")).Run(time);
        return true;
    }

    private void Run(int seconds)
    {
        var (watch, told, busy) = (Stopwatch.StartNew(), TimeSpan.Zero, Environment.CpuUsage.TotalTime);
        for (var frame = 0; watch.Elapsed.TotalSeconds < seconds; frame++)
        {
            foreach (var client in _clients)
            {
                // One chance in 60 per frame, so each player changes its keys about once a second
                // on average.
                if (_dice.Next(FramesPerSecond) == 0)
                    ChangeMind(client);
                client.Step(1.0 / FramesPerSecond);
            }
            if (watch.Elapsed - told > _report)
            {
                var (now, used) = (watch.Elapsed, Environment.CpuUsage.TotalTime);
                // Processor time divided by real time and by players: 5 s used in 10 s by 10
                // players prints 5.0 %. Only the time since the last report counts.
                Console.WriteLine($"{now:m\\:ss}  {(used - busy) / (now - told) / _clients.Length:0.0 %} of a core for each");
                (told, busy) = (now, used);
            }
            // The deadline is counted from the start, not from the previous frame, so frames after
            // a slow one skip the sleep until the loop has caught up. Frame 59 ends at 1 s.
            var rest = (frame + 1.0) / FramesPerSecond - watch.Elapsed.TotalSeconds;
            if (rest > 0)
                Thread.Sleep(TimeSpan.FromSeconds(rest));
        }
        foreach (var client in _clients)
            client.Dispose();
    }

    private void ChangeMind(App client)
    {
        using var _ = client.Enter();
        var hands = InputState.Current;
        // W is held after half of the changes and the other keys after a fifth, so players mostly
        // move forwards. Keys stay as they are until the next change.
        foreach (var key in _keys)
            if (_dice.Next(key == Key.W ? 2 : 5) == 0)
                hands.Press(key);
            else
                hands.Release(key);
        hands.Move(new(_dice.Next(-300, 300), 0));
    }
}
