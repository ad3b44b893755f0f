namespace Korvanth.Vashmere.Networking;

/// <summary>
/// Carries events from one client's clock to another's. The sender collects them until the next snapshot. The receiver gets each one when
/// playback reaches its time, unless it is too late for that.
/// </summary>
/// <param name="maximum">How many events are kept in both directions, the newest ones.</param>
/// <param name="window">Seconds; the longest stretch of time that one step plays.</param>
public sealed class TimedEventBuffer<TEvent>(int maximum, float window, Action<TEvent> onEventDue)
    where TEvent : TimedEventMessage
{
    private readonly List<TEvent> _pending = [];
    private readonly List<TEvent> _outgoing = [];
    private TEvent[]? _lastReceived;
    private float _lastTime;

    public void Add(TEvent happened)
    {
        _outgoing.Add(happened);
        Trim(_outgoing);
    }

    public bool IsOutgoingEmpty => _outgoing.Count == 0;

    /// <summary>What has been added since the last time.</summary>
    public TEvent[] TakeOutgoing()
    {
        if (IsOutgoingEmpty)
            return [];
        var taken = _outgoing.ToArray();
        _outgoing.Clear();
        return taken;
    }

    /// <summary>The array of the last call brings nothing new: a snapshot is played several times.</summary>
    public void Receive(TEvent[] events)
    {
        if (events == _lastReceived)
            return;
        _lastReceived = events;
        _pending.AddRange(events);
        Trim(_pending);
    }

    public void Advance(float time)
    {
        Process(time, time - _lastTime);
        _lastTime = time;
    }

    public void Clear()
    {
        _pending.Clear();
        _outgoing.Clear();
        _lastReceived = null;
        _lastTime = 0;
    }

    private void Process(float time, float elapsed)
    {
        var from = time - Math.Clamp(elapsed, 0, window);
        var due = 0;
        foreach (var happened in _pending)
            if (from < happened.time && happened.time <= time)
            {
                due++;
                onEventDue(happened);
            }
        // Those that are older have been missed, and go with them.
        _pending.RemoveRange(0, due);
    }

    private void Trim(List<TEvent> events)
    {
        if (events.Count > maximum)
            events.RemoveRange(0, events.Count - maximum);
    }
}
