using System.Diagnostics;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;

namespace Benchmarks;

/// <summary>Ten complete clients without a window, each with ten moving players, and how much nine others cost a client.</summary>
public sealed class PlayersBenchmark : IBenchmark
{
    private static readonly int Players = BriefRun.IsOn ? 2 : 10;
    private const int FramesPerSecond = 60;
    private static readonly int Seconds = BriefRun.Times(20);

    public string Name => "players";

    public void Run(Results results)
    {
        using var crowd = new Crowd(Players);
        using var alone = new Crowd(1);
        Run(crowd, seconds: BriefRun.Times(10));
        Run(alone, seconds: BriefRun.Times(10));
        Thread.Sleep(500);
        var (allocated, busy) = (GC.GetAllocatedBytesForCurrentThread(), Process.GetCurrentProcess().TotalProcessorTime);
        Run(crowd, Seconds);
        busy = Process.GetCurrentProcess().TotalProcessorTime - busy;
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        results.AtMost(10, "of a core for each client", busy.TotalSeconds / Seconds / Players * 100, "%");
        results.AlwaysAtMost(100, "allocated by each client", allocated / 1024.0 / (Seconds * FramesPerSecond) / Players, "KiB a frame");

        LookThroughOwnEyes(alone);
        LookThroughOwnEyes(crowd);
        var one = Run(alone, Seconds);
        results.Add("a frame but for its drawing, one player, median", one, "ms");
        results.AtMost(3, "  what nine others add", Run(crowd, Seconds) - one, "ms");
    }

    /// <summary>Lets all players run around at random. Returns the median frame time of the first client in milliseconds.</summary>
    private static double Run(Crowd crowd, int seconds)
    {
        var dice = new Random(1);
        var frames = new double[seconds * FramesPerSecond];
        for (var frame = 0; frame < frames.Length; frame++)
        {
            var keys = crowd.Keys(dice.Next(crowd.Count));
            (keys.MoveX, keys.MoveY) = (dice.Next(-1, 2), dice.Next(-1, 2));
            (keys.Crouch, keys.Jump) = (dice.Next(6) == 0, dice.Next(6) == 0);
            keys.Look = new(dice.Next(-20, 20), dice.Next(-90, 90));
            var before = crowd[0].Busy;
            crowd.Step();
            frames[frame] = (crowd[0].Busy - before).TotalMilliseconds;
        }
        Array.Sort(frames);
        return frames[frames.Length / 2];
    }

    private static void LookThroughOwnEyes(Crowd crowd) =>
        crowd[0]
            .Do(() =>
            {
                var player = PlayerManager.Instance.LocalPlayer!;
                player.AttachFpsCamera(new SceneObject("Hands").AddComponent<Camera>());
                player.AttachMainCamera(new SceneObject("Eye").AddComponent<Camera>());
                player.SwitchToFps();
            });
}
