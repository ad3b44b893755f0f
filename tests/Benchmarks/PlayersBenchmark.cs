using System.Diagnostics;
using Korvanth.Vashmere.Tests.Players;

namespace Benchmarks;

/// <summary>What ten complete clients cost without a window, each with all ten players running about.</summary>
public sealed class PlayersBenchmark : IBenchmark
{
    private const int Players = 10;
    private const int FramesPerSecond = 60;
    private const int Seconds = 20;

    public string Name => "players";

    public void Run(Results results)
    {
        using var crowd = new Crowd(Players);
        var dice = new Random(1);
        Run(seconds: 10);
        Thread.Sleep(500);
        var (allocated, busy) = (GC.GetAllocatedBytesForCurrentThread(), Process.GetCurrentProcess().TotalProcessorTime);
        Run(Seconds);
        busy = Process.GetCurrentProcess().TotalProcessorTime - busy;
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        results.AtMost(10, "of a core for each client", busy.TotalSeconds / Seconds / Players * 100, "%");
        results.AtMost(100, "allocated by each client", allocated / 1024.0 / (Seconds * FramesPerSecond) / Players, "KiB a frame");

        void Run(int seconds)
        {
            for (var frame = 0; frame < seconds * FramesPerSecond; frame++)
            {
                var keys = crowd.Keys(dice.Next(Players));
                (keys.MoveX, keys.MoveY) = (dice.Next(-1, 2), dice.Next(-1, 2));
                (keys.Crouch, keys.Jump) = (dice.Next(6) == 0, dice.Next(6) == 0);
                keys.Look = new(dice.Next(-20, 20), dice.Next(-90, 90));
                crowd.Step();
            }
        }
    }
}
