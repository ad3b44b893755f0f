using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Korvanth.Tests;

/// <summary>
/// How long work takes on a computer that has nothing else to do. A clock would also count the time in which other programs compute.
/// </summary>
public static class Effort
{
    private const int ThreadClock = 3;

    /// <summary>What the current thread has computed so far.</summary>
    public static TimeSpan OfThread =>
        OperatingSystem.IsLinux() && ReadClock(ThreadClock, out var time) == 0
            ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromTicks(time.Nanoseconds / TimeSpan.NanosecondsPerTick)
            : Stopwatch.GetElapsedTime(0);

    /// <summary>Drawing without a graphics card shares its work among all cores. The result is in milliseconds.</summary>
    public static double OfDrawing(Action work)
    {
        var (process, thread) = (Environment.CpuUsage.TotalTime, OfThread);
        work();
        (process, thread) = (Environment.CpuUsage.TotalTime - process, OfThread - thread);
        return (thread + (process - thread) / Environment.ProcessorCount).TotalMilliseconds;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out Moment time);

    private struct Moment
    {
        public long Seconds;
        public long Nanoseconds;
    }
}
