using System.Collections.Concurrent;

namespace Korvanth.Zenk.Server;

/// <summary>
/// The one thread on which everything happens: calls, timers, lost connections. Nobody else touches the state, so there are no locks.
/// </summary>
internal sealed class World : IDisposable
{
    // Tests let the clock jump; no timer may sleep through that.
    private static readonly TimeSpan _longestSleep = TimeSpan.FromMilliseconds(20);

    private readonly BlockingCollection<Action> _waiting = [];
    private readonly PriorityQueue<Alarm, long> _alarms = new();
    private readonly TimeProvider _clock;
    private readonly Action<Exception> _failed;
    private readonly Thread _thread;
    private long _uptime;
    private long _lookedAt;

    /// <param name="failed">Hears of what nobody has caught. The world goes on all the same.</param>
    public World(TimeProvider clock, Action<Exception> failed)
    {
        (_clock, _failed) = (clock, failed);
        _lookedAt = Now;
        _thread = new Thread(Live) { IsBackground = true, Name = "Backend World" };
    }

    /// <summary>Milliseconds since 1970.</summary>
    public long Now => _clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>
    /// Milliseconds for everything short. It stands still when the computer's clock is set back, but never returns to an earlier time. Only
    /// for the world's own thread.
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

    /// <summary>May be called from any thread. False when the world has ended; then nothing will come of it.</summary>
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

    /// <summary>Only for the world's own thread.</summary>
    public Alarm After(TimeSpan delay, Action action)
    {
        var alarm = new Alarm(action);
        _alarms.Enqueue(alarm, Uptime + (long)delay.TotalMilliseconds);
        return alarm;
    }

    /// <summary>Finishes what has been asked, then ends. Alarms that are still set do not ring.</summary>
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
