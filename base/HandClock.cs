/*
 * Keeps time as a tick count that moves only in Advance, which also runs the due timers on its
 * caller's thread. Timers queue entries by due time, and Advance sets the clock to each entry's
 * time before its callback runs. A timer that is changed or disposed leaves its old entry in the
 * queue, where an outdated round makes TryTake skip it.
 */
namespace Korvanth.Base;

/// <summary>A clock that stands still until it is moved. Delays that fall due meanwhile end on the way, each at its own time.</summary>
public sealed class HandClock : TimeProvider
{
    private readonly Lock _gate = new();
    /// <summary>
    /// Order breaks ties, because the queue itself promises no order for equal priorities.
    /// </summary>
    private readonly PriorityQueue<(HandTimer Timer, int Round), (long Due, long Order)> _timers = new();
    private readonly DateTimeOffset _start = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);
    private long _ticks;
    private long _order;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => _start.AddTicks(GetTimestamp());

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new HandTimer(this, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>
    /// With a timer due in 10 s and a period of 10 s, moving by 25 s fires at 10 and 20, queues 30
    /// and ends at 25.
    /// </summary>
    public void Advance(TimeSpan by)
    {
        var end = GetTimestamp() + by.Ticks;
        while (TryTake(end) is { } due)
            due.Fire();
        Interlocked.Exchange(ref _ticks, end);
    }

    private HandTimer? TryTake(long end)
    {
        lock (_gate)
            while (_timers.TryPeek(out var next, out var when) && when.Due <= end)
            {
                _timers.Dequeue();
                if (next.Timer.Round != next.Round)
                    continue;
                Interlocked.Exchange(ref _ticks, Math.Max(_ticks, when.Due));
                return next.Timer;
            }
        return null;
    }

    private sealed class HandTimer(HandClock clock, Action callback) : ITimer
    {
        private TimeSpan _period;

        /// <summary>Changes whenever the timer is set anew: what was planned before is void.</summary>
        public int Round;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._gate)
            {
                Round++;
                _period = period;
                // A negative due time, such as the infinite one from Dispose, queues nothing.
                if (dueTime >= TimeSpan.Zero)
                    clock._timers.Enqueue((this, Round), (clock.GetTimestamp() + dueTime.Ticks, clock._order++));
            }
            return true;
        }

        public void Fire()
        {
            // Queued before the callback, so that the callback can still change or stop the timer.
            if (_period > TimeSpan.Zero)
                Change(_period, _period);
            callback();
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
