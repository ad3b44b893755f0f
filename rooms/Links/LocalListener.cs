using System.Collections.Concurrent;

namespace Korvanth.Rooms.Links;

/// <summary>Accepts connections from clients in this process.</summary>
public sealed class LocalListener : ILinkListener, IDialer
{
    internal const int ServerTimeoutMs = 15000;

    [PerProcess]
    private static readonly ConcurrentDictionary<int, LocalListener> _open = [];

    [PerProcess]
    private static int _lastPrivatePort = ushort.MaxValue;

    private readonly ConcurrentQueue<ILink> _waiting = [];

    /// <param name="port">
    /// Clients that connect to this port on the same computer use this listener. 0 selects a number that is no real network port.
    /// </param>
    public LocalListener(TimeProvider clock, int port = 0)
    {
        (Clock, Port) = (clock, port == 0 ? Interlocked.Increment(ref _lastPrivatePort) : port);
        if (!_open.TryAdd(Port, this))
            throw new InvalidOperationException($"Port {Port} is served in this process already.");
    }

    public int Port { get; }
    internal TimeProvider Clock { get; }

    /// <summary>Applies to new connections.</summary>
    public LinkConditions Conditions { get; set; } = LinkConditions.Clean;

    public static LocalListener? At(int port) => _open.GetValueOrDefault(port);

    public ILink Dial(string address, int port, int timeoutMs)
    {
        var (client, server) = LocalLink.Pair(Clock, Conditions, timeoutMs, ServerTimeoutMs);
        Conditions = Conditions with { Seed = Conditions.Seed + 2 };
        _waiting.Enqueue(server);
        return client;
    }

    public bool Accept(out ILink link) => _waiting.TryDequeue(out link!);

    public void Close() => _open.TryRemove(new(Port, this));
}
