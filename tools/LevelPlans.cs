/*
 * Prints a report on a level and renews two files made from it, the radar picture and the guide.
 * Check measures with Report first and hands the result to GuideMaker, so the guide rests on the
 * same measurements that are printed.
 */
using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Checking;

namespace Korvanth.Tools;

/// <summary>Measures how a level plays, and writes the guide that bots need.</summary>
internal static class LevelPlans
{
    public static bool Check(Studio studio, string[] words)
    {
        if (words.Length == 0 || Assets.Load<Level>("Levels/" + words[0]) is not { } level)
        {
            Console.WriteLine("Which level? " + string.Join(", ", Assets.LoadAll<Level>("Levels").Select(l => l.Name)));
            return false;
        }
        var report = new Report(level);
        foreach (var line in report.Lines)
            Console.WriteLine(line);
        var guide = new GuideMaker(level, report);
        // Detour is a ratio to the shortest way: 1.08 is printed as 8 %.
        Console.WriteLine($"{guide.Points.Count} way points, ways {guide.Detour * 100 - 100:0} % longer than the shortest");
        foreach (var post in guide.Posts)
            Console.WriteLine($"  post {post.site} ({post.at.X:0}, {post.at.Z:0}), {post.angles} angles");

        File.WriteAllBytes($"out/{level.Name}-radar.png", RadarRecipe.Draw(level, 1024).EncodePng());
        var file = $"content/Levels/{level.Name}_Guide.xml";
        // The guide is replaced as a whole, so changes made in it by hand are lost at the next
        // check.
        File.WriteAllText(file, guide.Write() + "\n");
        Console.WriteLine($"{file} is up to date.");
        return true;
    }
}
