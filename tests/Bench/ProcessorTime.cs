using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Korvanth.Tests;

internal static class ProcessorTime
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

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int Read(int clock, out Moment time);

    private struct Moment
    {
        public long Seconds;
        public long Nanoseconds;
    }
}
