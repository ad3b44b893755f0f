/*
 * Sends a single ping as soon as an object is created, and keeps the outcome in a task that the
 * owner polls with IsDone before reading Result.
 */
using System.Net.NetworkInformation;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Measures the ping to a server.</summary>
internal sealed class RoundTrip(string address)
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(3);

    private readonly Task<int> _measuring = Measure(address);

    public bool IsDone => _measuring.IsCompleted;

    /// <summary>In milliseconds, or −1 if the server did not answer.</summary>
    public int Result => _measuring.Result;

    private static async Task<int> Measure(string address)
    {
        try
        {
            using var ping = new Ping();
            // The rest of the method does not need the calling thread, so waiting on Result there
            // can't deadlock.
            var reply = await ping.SendPingAsync(address, _patience).ConfigureAwait(false);
            return reply.Status == IPStatus.Success ? (int)reply.RoundtripTime : -1;
        }
        catch (Exception failure) when (failure is PingException or PlatformNotSupportedException)
        {
            // Other exceptions stay in the task and come out of Result as an AggregateException.
            return -1;
        }
    }
}
