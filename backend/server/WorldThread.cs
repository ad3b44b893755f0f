using System.Collections.Concurrent;

namespace Korvanth.Zenk.Server;

/// <summary>
/// The thread on which everything happens: calls, timers and lost connections. No other thread accesses the state, so there are no locks.
/// </summary>
internal sealed class WorldThread : IDisposable
{
    // The longest sleep, because the clock can jump in tests.
    private static readonly TimeSpan _longestSleep = TimeSpan.FromMilliseconds(20);

    private readonly BlockingCollection<Action> _waiting = [];
    private readonly PriorityQueue<Alarm, long> _alarms = new();
    private readonly TimeProvider _clock;
    private readonly Action<Exception> _failed;
    private readonly Thread _thread;
    private long _uptime;
    private long _lookedAt;

    /// <param name="failed">Called for unhandled exceptions. The thread continues to run.</param>
    public WorldThread(TimeProvider clock, Action<Exception> failed)
    {
        (_clock, _failed) = (clock, failed);
        _lookedAt = Now;
        _thread = new Thread(Live) { IsBackground = true, Name = "Backend World" };
    }

    /// <summary>Milliseconds since 1970.</summary>
    public long Now => _clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>
    /// Milliseconds for short periods. It stops when the computer's clock is set back, but never decreases. Only use it on the world's
    /// thread.
    /// </summary>
    public long Uptime
    {
        get
        {
            var now = Now;
            _uptime += Math.Max(0, now - _lookedAt);
            _lookedAt = now;
            return _uptime;
        }
    }

    public void Start() => _thread.Start();

    /// <summary>Can be called on any thread. Returns false if the world has already ended.</summary>
    public bool Post(Action action)
    {
        try
        {
            _waiting.Add(action);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Only call it on the world's thread.</summary>
    public Alarm After(TimeSpan delay, Action action)
    {
        var alarm = new Alarm(action);
        _alarms.Enqueue(alarm, Uptime + (long)delay.TotalMilliseconds);
        return alarm;
    }

    /// <summary>Completes all pending calls. Remaining timers do not run.</summary>
    public void Dispose()
    {
        _waiting.CompleteAdding();
        if (_thread.IsAlive && Thread.CurrentThread != _thread)
            _thread.Join();
    }

    private void Live()
    {
        while (!_waiting.IsCompleted)
        {
            if (_waiting.TryTake(out var action, _alarms.Count == 0 ? Timeout.InfiniteTimeSpan : Sleep()))
                Do(action);
            while (_alarms.TryPeek(out var alarm, out var due) && due <= Uptime)
            {
                _alarms.Dequeue();
                Do(alarm.Ring);
            }
        }
    }

    private void Do(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            _failed(e);
        }
    }

    private TimeSpan Sleep()
    {
        _alarms.TryPeek(out _, out var due);
        var left = TimeSpan.FromMilliseconds(Math.Max(0, due - Uptime));
        return left < _longestSleep ? left : _longestSleep;
    }
}

internal sealed class Alarm(Action action)
{
    private Action? _action = action;

    public void Cancel() => _action = null;

    public void Ring() => _action?.Invoke();
}
