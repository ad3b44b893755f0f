using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// Collects the latest state of every view and every unreliable event, and forwards it a few times a second in few datagrams. Buffers are
/// reused to avoid allocations.
/// </summary>
internal sealed class StreamRelay(ServerRoom room)
{
    private const double Interval = 0.03;

    /// <summary>The greatest number of different unreliable event codes per player.</summary>
    private const int MaxEventCodes = 8;

    private readonly Dictionary<StreamKey, Slot> _slots = [];
    private readonly List<Slot> _fresh = [];
    private readonly ByteWriter _message = new(1500);
    private readonly ByteWriter _entry = new(1500);
    private int _order;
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
        foreach (var slot in _fresh)
            slot.Order = slot.AfterItems <= slot.From.ItemsTaken ? ++_order : 0;
        foreach (var member in room.Members)
            if (member.Connection != null)
                PassOn(member);
        for (var i = _fresh.Count - 1; i >= 0; i--)
            if (_fresh[i].Order > 0)
            {
                _fresh[i].IsFresh = false;
                _fresh.RemoveAt(i);
            }
    }

    private void PassOn(Member to)
    {
        _message.Clear();
        foreach (var slot in _fresh)
        {
            var sender = slot.From.Member!.Number;
            if (slot.Order == 0 || !slot.Audience.Includes(to, sender))
                continue;
            _entry.Clear();
            new StreamEntry(slot.Key, sender, slot.Order, slot.From.LastItem, room.Time).Write(_entry);
            _entry.Block(slot.Content.Written);
            if (_message.Length > 0 && _message.Length + _entry.Length > Protocol.MaxUnreliable)
            {
                to.Connection!.Link.Send(_message.Written, reliable: false);
                _message.Clear();
            }
            if (_message.Length == 0)
                _message.Byte((byte)ToClient.Streams);
            _message.Raw(_entry.Written);
        }
        if (_message.Length > 0)
            to.Connection!.Link.Send(_message.Written, reliable: false);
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

        /// <summary>The position in the order of all forwarded items. 0 while it waits for a reliable one.</summary>
        public int Order;
    }
}
