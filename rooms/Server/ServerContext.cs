/*
 * Post queues each continuation, and Run executes the queue on the thread that calls it. A failing
 * continuation is logged, and the ones behind it still run.
 */
using System.Collections.Concurrent;

namespace Korvanth.Rooms.Server;

/// <summary>Runs the continuations of asynchronous work on the server's thread, so that rooms need no locks.</summary>
internal sealed class ServerContext : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _posted = [];

    public override void Post(SendOrPostCallback work, object? state) => _posted.Enqueue((work, state));

    public override void Send(SendOrPostCallback work, object? state) =>
        throw new NotSupportedException("Rooms never wait for each other.");

    public override SynchronizationContext CreateCopy() => this;

    public void Run()
    {
        // The count is read once, so work posted during this run waits for the next call and
        // cannot keep the loop going forever.
        for (var left = _posted.Count; left > 0 && _posted.TryDequeue(out var next); left--)
            try
            {
                next.Work(next.State);
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, "room server");
            }
    }
}
