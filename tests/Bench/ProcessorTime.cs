using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Korvanth.Tests;

public static class ProcessorTime
{
    private const int ClockOfThread = 3;

    /// <summary>
    /// The processor time of this thread, so that other programs don't affect comparisons. If the system does not provide it, the elapsed
    /// time.
    /// </summary>
    public static TimeSpan OfThisThread =>
        OperatingSystem.IsLinux() && Read(ClockOfThread, out var time) == 0
            ? TimeSpan.FromTicks(time.Seconds * TimeSpan.TicksPerSecond + time.Nanoseconds / TimeSpan.NanosecondsPerTick)
            : Stopwatch.GetElapsedTime(0);

    /// <summary>
    /// The time for drawing on an otherwise idle computer, in milliseconds. Without a graphics card, all cores share the work.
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
