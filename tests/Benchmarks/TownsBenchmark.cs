using Korvanth.Engine.Drawing;
using Korvanth.Vashmere.Level;

namespace Benchmarks;

/// <summary>
/// Complete frames of a match with ten players in each level, at the lowest quality. They should be fast enough for 60 frames per second
/// without a graphics card. "towns VesperHill SaltPans" measures only these.
/// </summary>
public sealed class TownsBenchmark : IBenchmark
{
    private const double LongestFrame = 16.7;
    private static readonly int Players = BriefRun.IsOn ? 2 : 10;
    private static readonly int Seconds = BriefRun.Times(20);

    /// <summary>In seconds.</summary>
    private static readonly int Adapting = BriefRun.Times(8);

    /// <summary>One of this number of frames is measured.</summary>
    private const int Stride = 8;

    public string Name => "towns";

    public void Run(Results results)
    {
        if (GraphicsDevice.Any is not { } device)
        {
            Console.WriteLine("There is no screen to draw for.");
            return;
        }
        string[] levels;
        using (var client = new Client())
            levels = [.. LevelCatalog.GetAllLevels().Select(level => level.Name)];
        if (levels.Intersect(Environment.GetCommandLineArgs()).ToArray() is { Length: > 0 } chosen)
            levels = chosen;
        foreach (var level in BriefRun.IsOn ? levels[..1] : levels)
            Measure(device, level, results);
    }

    private static void Measure(GraphicsDevice device, string level, Results results)
    {
        using var bench = CompanyBenchmark.Gather(Players, level, QualityLevel.Low);
        var dice = new Random(1);
        var frames = new List<(double Match, double Picture)>();
        // The game adapts the resolution of the world to the computer during the first seconds.
        var picker = bench[0].Do(() => new QualityPicker(hasCard: false));
        for (var frame = -Adapting * 60; frame < Seconds * 60; frame++)
        {
            if (frame % Stride == 0)
                CompanyBenchmark.RunAbout(bench[dice.Next(Players)], dice);
            var busy = bench[0].Busy;
            bench.Step();
            if (frame % Stride != 0)
                continue;
            var (match, picture) = ((bench[0].Busy - busy).TotalMilliseconds, CompanyBenchmark.Draw(device, bench[0]));
            bench[0]
                .Do(() =>
                {
                    for (var i = 0; i < Stride; i++)
                        picker.FrameShown((match + picture) / 1000);
                });
            if (frame >= 0)
                frames.Add((match, picture));
        }
        results.Add($"{level}, resolution of the world", bench[0].Do(() => Quality.Settings.WorldScale) * 100, "%");
        results.Add("  the match, median", CompanyBenchmark.Median(frames.Select(frame => frame.Match)), "ms");
        results.Add("  its picture, median", CompanyBenchmark.Median(frames.Select(frame => frame.Picture)), "ms");
        var whole = frames.Select(frame => frame.Match + frame.Picture).Order().ToArray();
        results.AtMost(LongestFrame, "  nine of ten frames are shorter than", whole[whole.Length * 9 / 10], "ms");
    }
}
