/*
 * Simulates a network between two objects that refer to each other. Send copies a message into the
 * other end's inbox together with the time at which it is due, and Receive polls its own inbox for
 * messages whose time has come. No thread or timer is involved: a timeout is noticed when State is
 * read, and the other side's Close when Receive takes its parcel out. The lock guards the inbox
 * and its order counter, while the count of unread bytes is interlocked.
 */
using System.Buffers;

namespace Korvanth.Rooms.Links;

/// <summary>One end of a connection within this process. Messages are copied, as over a network.</summary>
internal sealed class LocalLink : ILink
{
    private readonly Lock _gate = new();
    /// <summary>
    /// Sorted by due time, then by insertion, because PriorityQueue does not keep the order of
    /// equal priorities.
    /// </summary>
    private readonly PriorityQueue<Parcel, (long Due, long Order)> _inbox = new();
    private readonly TimeProvider _clock;
    private readonly LinkConditions _conditions;
    private readonly Random _dice;
    private readonly int _timeoutMs;
    private readonly DisconnectCause _onSilence;
    private LocalLink _other = null!;

    /// <summary>
    /// Pair joins both ends at once, so Connecting does not occur here.
    /// </summary>
    private LinkState _state = LinkState.Connected;
    private byte[]? _lent;
    private long _order;
    /// <summary>
    /// The latest due time of a reliable parcel in this inbox. The sending end advances it through
    /// InOrder.
    /// </summary>
    private long _lastReliable;
    private long _unreadReliable;
    private long? _cutAt;

    /// <summary>The reliable messages that were sent during an interruption.</summary>
    private readonly List<byte[]> _held = [];
    private LinkStatistics _statistics;

    private LocalLink(TimeProvider clock, LinkConditions conditions, int timeoutMs, DisconnectCause onSilence, int seed)
    {
        (_clock, _conditions, _timeoutMs, _onSilence) = (clock, conditions, timeoutMs, onSilence);
        _dice = new Random(seed);
    }

    public static (LocalLink Client, LocalLink Server) Pair(
        TimeProvider clock,
        LinkConditions conditions,
        int clientTimeoutMs,
        int serverTimeoutMs
    )
    {
        var client = new LocalLink(clock, conditions, clientTimeoutMs, DisconnectCause.ClientTimeout, conditions.Seed);
        // A seed of its own gives each direction different dice. LocalListener adds 2 per
        // connection, so the next pair starts after these two.
        var server = new LocalLink(clock, conditions, serverTimeoutMs, DisconnectCause.ServerTimeout, conditions.Seed + 1);
        (client._other, server._other) = (server, client);
        return (client, server);
    }

    public LinkState State
    {
        get
        {
            // With a timeout of 15000 and a cut at 1000, the link is still connected at 16000 and
            // closes when read at 16001.
            if (_cutAt is { } since && _state != LinkState.Closed && Now - since > _timeoutMs)
                End(_onSilence);
            return _state;
        }
    }

    public DisconnectCause Cause { get; private set; }
    public int RoundTripMs => _conditions.DelayMs * 2;
    public int SilentMs => _cutAt is { } since ? (int)(Now - since) : 0;
    public bool IsFromThisProcess => true;
    /// <summary>
    /// The receiver keeps the counter: its Put adds the length and its Receive subtracts it.
    /// </summary>
    public long UnsentBytes => Interlocked.Read(ref _other._unreadReliable);
    public LinkStatistics Statistics => _statistics;

    /// <summary>
    /// Milliseconds: a frequency of 10,000,000 gives 10,000 ticks for each. The clock needs at
    /// least 1000 ticks per second, otherwise the divisor is zero.
    /// </summary>
    private long Now => _clock.GetTimestamp() / (_clock.TimestampFrequency / 1000);

    public void Send(ReadOnlySpan<byte> message, bool reliable)
    {
        if (_state == LinkState.Closed)
            return;
        if (_cutAt != null)
        {
            // Unreliable messages are lost during a cut, reliable ones wait for Mend.
            if (reliable)
                _held.Add(message.ToArray());
            return;
        }
        // Counted before the dice are rolled, so lost messages are included. A duplicate counts
        // once here, but twice at the receiver.
        _statistics = _statistics with { BytesOut = _statistics.BytesOut + message.Length, PacketsOut = _statistics.PacketsOut + 1 };
        if (!reliable && _dice.NextDouble() < _conditions.Loss)
            return;
        _other.Put(message, reliable, DueIn(reliable));
        if (!reliable && _dice.NextDouble() < _conditions.Duplicate)
            _other.Put(message, reliable, DueIn(reliable));
    }

    public bool Receive(out LinkMessage message)
    {
        message = default;
        // Happens even if nothing new is due, so every call invalidates the memory of the previous
        // message.
        if (_lent != null)
            ArrayPool<byte>.Shared.Return(_lent);
        _lent = null;

        Parcel parcel;
        lock (_gate)
        {
            if (_state == LinkState.Closed || !_inbox.TryPeek(out _, out var next) || next.Due > Now)
                return false;
            parcel = _inbox.Dequeue();
        }
        // The other side's Close. It ends the link only when its turn comes, after the reliable
        // messages sent before it.
        if (parcel.Bytes == null)
        {
            End(parcel.Cause);
            return false;
        }
        _lent = parcel.Bytes;
        if (parcel.Reliable)
            Interlocked.Add(ref _unreadReliable, -parcel.Length);
        _statistics = _statistics with { BytesIn = _statistics.BytesIn + parcel.Length, PacketsIn = _statistics.PacketsIn + 1 };
        message = new(parcel.Bytes.AsMemory(0, parcel.Length), parcel.Reliable);
        return true;
    }

    public void Close(DisconnectCause cause)
    {
        if (_state == LinkState.Closed)
            return;
        End(cause);
        if (_cutAt == null)
            _other.Put(new Parcel(null, 0, true, cause), _other.InOrder(Now + _conditions.DelayMs));
    }

    /// <summary>Interrupts the connection without notifying either side, like a pulled cable.</summary>
    public void Cut() => _cutAt = _other._cutAt = Now;

    /// <summary>Ends the interruption. Reliable messages that were sent meanwhile arrive now, as over a real connection.</summary>
    public void Mend()
    {
        // Must come first: during a cut, Send would add to the list that SendHeld is enumerating.
        _cutAt = _other._cutAt = null;
        SendHeld();
        _other.SendHeld();
    }

    private void SendHeld()
    {
        foreach (var message in _held)
            Send(message, reliable: true);
        _held.Clear();
    }

    /// <summary>
    /// Callers check that the link is still open, so the first cause remains.
    /// </summary>
    private void End(DisconnectCause cause)
    {
        _state = LinkState.Closed;
        Cause = cause;
    }

    private long DueIn(bool reliable)
    {
        var due = Now + _conditions.DelayMs;
        if (reliable)
            return _other.InOrder(due);
        due += _dice.Next(-_conditions.JitterMs, _conditions.JitterMs + 1);
        // A delay of 50 and a jitter of 10 give 40 to 60 ms. A reordered message takes 50 more, 90
        // to 110, so messages sent up to 30 ms later can overtake it.
        return _dice.NextDouble() < _conditions.Reorder ? due + 2 * _conditions.JitterMs + 30 : due;
    }

    /// <summary>
    /// Due times of reliable parcels do not decrease: after 1050, a parcel due at 1020 also gets
    /// 1050 and stays behind by its order number.
    /// </summary>
    private long InOrder(long due) => _lastReliable = Math.Max(_lastReliable, due);

    private void Put(ReadOnlySpan<byte> message, bool reliable, long due)
    {
        var copy = ArrayPool<byte>.Shared.Rent(message.Length);
        message.CopyTo(copy);
        if (reliable)
            Interlocked.Add(ref _unreadReliable, message.Length);
        Put(new Parcel(copy, message.Length, reliable, default), due);
    }

    private void Put(Parcel parcel, long due)
    {
        lock (_gate)
            _inbox.Enqueue(parcel, (due, _order++));
    }

    /// <param name="Bytes">Null if the other side has closed the connection.</param>
    private readonly record struct Parcel(byte[]? Bytes, int Length, bool Reliable, DisconnectCause Cause);
}
