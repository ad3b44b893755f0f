using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Korvanth.Tests;

public static class ProcessorTime
{
    private const int ClockOfThread = 3;

    /// <summary>
    /// What this thread has had of the processor, so that other programs do not blur a comparison. Where the system does not tell, the
    /// time that has passed.
    /// </summary>
    public static TimeSpan OfThisThread =>
        OperatingSystem.IsLinux() && Read(ClockOfThread, out var time) == 0
            ? TimeSpan.FromTicks(time.Seconds * TimeSpan.TicksPerSecond + time.Nanoseconds / TimeSpan.NanosecondsPerTick)
            : Stopwatch.GetElapsedTime(0);

    /// <summary>
    /// How long drawing takes on a computer that has nothing else to do, in milliseconds. Without a graphics card all cores share the work.
    /// </summary>
    public static double OfDrawing(Action draw)
    {
        var (all, own) = (Environment.CpuUsage.TotalTime, OfThisThread);
        draw();
        (all, own) = (Environment.CpuUsage.TotalTime - all, OfThisThread - own);
        return (own + (all - own) / Environment.ProcessorCount).TotalMilliseconds;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int Read(int clock, out Moment time);

    private struct Moment
    {
        public long Seconds;
        public long Nanoseconds;
    }
}
