using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>The latest unread item of every stream. Older ones that arrive late are dropped.</summary>
internal sealed class StreamInbox
{
    private readonly Dictionary<StreamKey, Slot> _slots = [];
    private readonly List<StreamKey> _ready = [];

    /// <summary>The latest items of all streams, also of destroyed views. The server sends the next ones as differences from them.</summary>
    private readonly (int Order, byte[] Content)[] _received = new (int, byte[])[Protocol.RememberedStreams];

    public Receipt Receipt { get; private set; }

    public void Put(ref ByteReader from)
    {
        var (round, time) = (from.Packed(), (uint)from.Int32());
        while (!from.AtEnd)
        {
            var entry = StreamEntry.Read(ref from, round, time);
            var basis = entry.Basis == 0 ? default : _received[entry.Basis % Protocol.RememberedStreams];
            var content = entry.Basis == 0 ? from.Block().ToArray() : Difference.Read(ref from, basis.Content);
            if (from.Failed)
                return;
            // Only a datagram that is very late refers to an item that is no longer remembered.
            if (entry.Basis != basis.Order)
                continue;
            _received[entry.Order % Protocol.RememberedStreams] = (entry.Order, content);
            Receipt = Receipt.With(entry.Order);
            var known = _slots.TryGetValue(entry.Key, out var slot);
            if (known && entry.Order <= slot.Entry.Order)
                continue;
            _slots[entry.Key] = new Slot(entry, content, IsUnread: true);
        }
    }

    /// <summary>Returns all unread items whose earlier reliable items were applied.</summary>
    /// <param name="applied">The number of the last item that this client has applied.</param>
    public IEnumerable<(StreamEntry Entry, byte[] Content)> Take(int applied)
    {
        _ready.Clear();
        foreach (var (key, slot) in _slots)
            if (slot.IsUnread && slot.Entry.After <= applied)
                _ready.Add(key);
        foreach (var key in _ready)
        {
            // Reading one item may have destroyed the next view.
            if (!_slots.TryGetValue(key, out var slot))
                continue;
            _slots[key] = slot with { IsUnread = false, Content = [] };
            yield return (slot.Entry, slot.Content);
        }
    }

    public void Forget(int viewId) => _slots.Remove(StreamKey.OfView(viewId));

    private readonly record struct Slot(StreamEntry Entry, byte[] Content, bool IsUnread);
}
