using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// Collects the latest state of every view and every unreliable event, and forwards it a few times a second in few datagrams. Each receiver
/// gets only the difference from an earlier item of the same stream that it has confirmed. Buffers are reused to avoid allocations.
/// </summary>
internal sealed class StreamRelay(ServerRoom room)
{
    private const double Interval = 0.03;

    /// <summary>The greatest number of different unreliable event codes per player.</summary>
    private const int MaxEventCodes = 8;

    private readonly Dictionary<StreamKey, Slot> _slots = [];
    private readonly List<Slot> _fresh = [];

    /// <summary>The latest forwarded items, each at the place that its order gives.</summary>
    private readonly Sent?[] _sent = new Sent?[Protocol.RememberedStreams];
    private readonly ByteWriter _message = new(1500);
    private readonly ByteWriter _entry = new(1500);
    private int _order;

    /// <summary>The last order before the items that are being sent.</summary>
    private int _round;
    private double _nextFlush;

    /// <summary>Accepts an item. An item that refers to a reliable one that has not arrived yet waits here.</summary>
    public void Put(StreamKey key, Connection from, int senderOrder, int afterItems, Audience audience, ReadOnlySpan<byte> content)
    {
        if (!_slots.TryGetValue(key, out var slot))
        {
            if (key.IsEvent && CountEvents(key.Sender) >= MaxEventCodes)
                return;
            _slots[key] = slot = new Slot(key);
        }
        if (slot.From == from && senderOrder <= slot.SenderOrder)
            return;
        (slot.From, slot.SenderOrder, slot.AfterItems, slot.Audience) = (from, senderOrder, afterItems, audience);
        slot.Content.Clear();
        slot.Content.Raw(content);
        if (!slot.IsFresh)
            _fresh.Add(slot);
        slot.IsFresh = true;
    }

    // Not in Put, where the lambda would cost an allocation for each item.
    private int CountEvents(int sender) => _slots.Keys.Count(key => key.IsEvent && key.Sender == sender);

    public void Forget(int viewId)
    {
        if (_slots.Remove(StreamKey.OfView(viewId), out var slot))
            _fresh.Remove(slot);
    }

    /// <summary>Drops the items of a player who has left.</summary>
    public void Forget(Connection connection)
    {
        foreach (var (key, slot) in _slots)
            if (slot.From == connection)
            {
                _slots.Remove(key);
                _fresh.Remove(slot);
            }
    }

    public void Step(double now)
    {
        if (now < _nextFlush || _fresh.Count == 0)
            return;
        _nextFlush = now + Interval;
        _round = _order;
        foreach (var slot in _fresh)
        {
            slot.IsReady = slot.AfterItems <= slot.From.Member!.Visit.ItemsTaken;
            if (slot.IsReady)
                Number(slot);
        }
        foreach (var member in room.Members)
            if (member.Connection != null)
                PassOn(member);
        for (var i = _fresh.Count - 1; i >= 0; i--)
            if (_fresh[i].IsReady)
            {
                _fresh[i].IsFresh = false;
                _fresh.RemoveAt(i);
            }
    }

    /// <summary>Gives the item its place in the order, and remembers it for later differences.</summary>
    private void Number(Slot slot)
    {
        (slot.Previous, slot.Order) = (slot.Order, ++_order);
        var sent = _sent[_order % _sent.Length] ??= new Sent();
        sent.Previous = slot.Previous;
        sent.Content.Clear();
        sent.Content.Raw(slot.Content.Written);
    }

    private void PassOn(Member to)
    {
        _message.Clear();
        foreach (var slot in _fresh)
        {
            var sender = slot.From.Member!.Number;
            if (!slot.IsReady || !slot.Audience.Includes(to, sender))
                continue;
            WriteEntry(slot, sender, to.Connection!.Receipt);
            if (_message.Length > 0 && _message.Length + _entry.Length > Protocol.MaxUnreliable)
            {
                to.Connection!.Link.Send(_message.Written, reliable: false);
                _message.Clear();
            }
            if (_message.Length == 0)
            {
                _message.Byte((byte)ToClient.Streams);
                _message.Packed(_round);
                _message.Int32((int)room.Time);
            }
            _message.Raw(_entry.Written);
        }
        if (_message.Length > 0)
            to.Connection!.Link.Send(_message.Written, reliable: false);
    }

    private void WriteEntry(Slot slot, int sender, Receipt receipt)
    {
        var basis = FindBasis(slot, receipt);
        _entry.Clear();
        new StreamEntry(slot.Key, sender, slot.Order, slot.From.Member!.Visit.LastItem, room.Time, basis).Write(_entry, _round);
        if (basis == 0)
            _entry.Block(slot.Content.Written);
        else
            _entry.Raw(DifferenceFrom(basis, slot));
    }

    /// <summary>Returns the order of the stream's newest earlier item that the receiver has, or 0.</summary>
    private int FindBasis(Slot slot, Receipt receipt)
    {
        if (slot.Content.Length > Difference.MaxContent)
            return 0;
        var oldest = Math.Max(1, _order - _sent.Length + 1);
        for (var order = slot.Previous; order >= oldest; order = _sent[order % _sent.Length]!.Previous)
            if (receipt.Includes(order))
                return order;
        return 0;
    }

    private ReadOnlySpan<byte> DifferenceFrom(int basis, Slot slot)
    {
        // Most receivers have confirmed the same item.
        if ((slot.Order, basis) != slot.Compared)
        {
            slot.Compared = (slot.Order, basis);
            slot.Difference.Clear();
            Difference.Write(slot.Difference, _sent[basis % _sent.Length]!.Content.Written, slot.Content.Written);
        }
        return slot.Difference.Written;
    }

    private sealed class Sent
    {
        public readonly ByteWriter Content = new();

        /// <summary>The order of the stream's previous item, or 0.</summary>
        public int Previous;
    }

    private sealed class Slot(StreamKey key)
    {
        public readonly StreamKey Key = key;
        public readonly ByteWriter Content = new();
        public Connection From = null!;
        public Audience Audience;
        public int SenderOrder;
        public int AfterItems;
        public bool IsFresh;

        /// <summary>It does not have to wait for a reliable item.</summary>
        public bool IsReady;

        /// <summary>The order of the last forwarded item, and of the one before. 0 if there was none.</summary>
        public int Order,
            Previous;

        public readonly ByteWriter Difference = new();

        /// <summary>The order of the item and of its basis to which the difference belongs.</summary>
        public (int Order, int Basis) Compared;
    }
}
