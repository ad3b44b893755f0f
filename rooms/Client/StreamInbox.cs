using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>The latest unread item of every stream. Older ones that arrive late are dropped.</summary>
internal sealed class StreamInbox
{
    private readonly Dictionary<StreamKey, Slot> _slots = [];
    private readonly List<StreamKey> _ready = [];

    /// <summary>
    /// The latest items of all streams, also of destroyed views, each at the place that its order gives. The server sends the next ones as
    /// differences from them.
    /// </summary>
    private readonly (int Order, byte[] Content)[] _received = new (int, byte[])[Protocol.RememberedStreams];
    private int _newest;

    public Receipt Receipt
    {
        get
        {
            var marks = 0L;
            for (var age = 0; age < Math.Min(Receipt.Bits, _newest); age++)
                if (PlaceOf(_newest - age).Order == _newest - age)
                    marks |= 1L << age;
            return new(_newest, marks);
        }
    }

    public void Put(ref ByteReader from)
    {
        var (round, time) = (from.Packed(), (uint)from.Int32());
        while (!from.AtEnd)
        {
            var entry = StreamEntry.Read(ref from, round, time);
            var basis = entry.Basis == 0 ? default : PlaceOf(entry.Basis);
            var content = entry.Basis == 0 ? from.Block().ToArray() : Difference.Read(ref from, basis.Content);
            if (from.Failed)
                return;
            // Only a datagram that is very late refers to an item that is no longer remembered.
            if (entry.Basis != basis.Order)
                continue;
            ref var place = ref PlaceOf(entry.Order);
            // A late or repeated item must not replace a newer one, from which the server may send differences.
            if (entry.Order > place.Order)
                place = (entry.Order, content);
            _newest = Math.Max(_newest, entry.Order);
            var known = _slots.TryGetValue(entry.Key, out var slot);
            if (known && entry.Order <= slot.Entry.Order)
                continue;
            _slots[entry.Key] = new Slot(entry, content, IsUnread: true);
        }
    }

    private ref (int Order, byte[] Content) PlaceOf(int order) => ref _received[order % Protocol.RememberedStreams];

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
