namespace Korvanth.Vashmere.Networking;

/// <summary>
/// Transfers events from one client's clock to another's. The sender collects them until the next snapshot. The receiver gets each event
/// when playback reaches its time, unless it is already too old.
/// </summary>
/// <param name="maximum">The number of events kept for each direction. The oldest are dropped first.</param>
/// <param name="window">The longest time, in seconds, that one playback step covers.</param>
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

    /// <summary>Returns the events added since the last call.</summary>
    public TEvent[] TakeOutgoing()
    {
        if (IsOutgoingEmpty)
            return [];
        var taken = _outgoing.ToArray();
        _outgoing.Clear();
        return taken;
    }

    /// <summary>Takes over received events. Ignores the array of the previous call, because a snapshot is played several times.</summary>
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
        // Events that are too late are removed as well.
        _pending.RemoveRange(0, due);
    }

    private void Trim(List<TEvent> events)
    {
        if (events.Count > maximum)
            events.RemoveRange(0, events.Count - maximum);
    }
}
