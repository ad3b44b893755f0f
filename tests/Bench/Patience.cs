using System.Diagnostics;

namespace Korvanth.Tests;

/// <summary>
/// How long a test waits for other threads, servers or programs. It lasts for this many seconds, and on a busy machine until all threads have
/// had their turn many times. So it only ends if nothing more will happen.
/// </summary>
public sealed class Patience(double seconds = 60)
{
    /// <summary>An idle machine has several times as many.</summary>
    private const int PausesPerSecond = 100;

    private readonly long _start = Stopwatch.GetTimestamp();
    private int _pauses;

    public bool IsOver => Stopwatch.GetElapsedTime(_start).TotalSeconds >= seconds && _pauses >= seconds * PausesPerSecond;

    /// <summary>Lets other threads work.</summary>
    public void Pause()
    {
        Thread.Sleep(1);
        _pauses++;
    }

    /// <summary>Repeats an action, such as a frame, until a condition is true.</summary>
    public static void Until(Func<bool> isTrue, Action repeat, Func<string>? describe = null)
    {
        for (var patience = new Patience(); !isTrue(); patience.Pause())
        {
            if (patience.IsOver)
                Assert.Fail($"It does not happen. {describe?.Invoke()}");
            repeat();
        }
    }
}
