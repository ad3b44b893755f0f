using System.Collections.Concurrent;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>Stores received responses until their callers take them. Unread responses expire.</summary>
internal sealed class RpcResponses
{
    private readonly ConcurrentDictionary<string, Response> _responses = new();
    private readonly ConcurrentDictionary<string, Signal> _waiting = new();

    // Avoids checking all responses each time one arrives.
    private long _nextExpiry = long.MaxValue;

    public int Count => _responses.Count;

    /// <summary>
    /// Returns a signal that is set when the response arrives or can no longer arrive. Call <see cref="StopWaiting"/> afterwards.
    /// </summary>
    public Signal Expect(string requestId)
    {
        var signal = new Signal();
        _waiting[requestId] = signal;
        return signal;
    }

    public void StopWaiting(string requestId) => _waiting.TryRemove(requestId, out _);

    public void WakeAll()
    {
        foreach (var signal in _waiting.Values)
            signal.Set();
    }

    /// <summary>Only the first response to a request is stored.</summary>
    public void Add(RpcResponse response, long retentionMilliseconds)
    {
        var expiry = Environment.TickCount64 + retentionMilliseconds;
        if (_responses.TryAdd(response.Id, new Response(response, expiry)))
            _nextExpiry = Math.Min(_nextExpiry, expiry);
        if (_waiting.TryGetValue(response.Id, out var signal))
            signal.Set();
        Purge();
    }

    public RpcResponse? Get(string requestId) => _responses.TryRemove(requestId, out var entry) ? entry.RpcResponse : null;

    public void Clear() => _responses.Clear();

    private void Purge()
    {
        var now = Environment.TickCount64;
        if (now <= _nextExpiry)
            return;
        _nextExpiry = long.MaxValue;
        foreach (var (id, entry) in _responses)
        {
            if (now <= entry.Expiry)
            {
                _nextExpiry = Math.Min(_nextExpiry, entry.Expiry);
                continue;
            }
            _responses.TryRemove(id, out _);
            if (Logger.LogDebug)
                Logger.Debug("Response " + id + " expired, dropped");
        }
    }

    private sealed record Response(RpcResponse RpcResponse, long Expiry);
}
