using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>The latest unread item of every stream. Older ones that arrive late are dropped.</summary>
internal sealed class StreamInbox
{
    private readonly Dictionary<StreamKey, Slot> _slots = [];
    private readonly List<StreamKey> _ready = [];

    public void Put(ref ByteReader from)
    {
        while (!from.AtEnd)
        {
            var entry = StreamEntry.Read(ref from);
            var content = from.Block();
            if (from.Failed)
                return;
            var known = _slots.TryGetValue(entry.Key, out var slot);
            if (known && entry.Order <= slot.Entry.Order)
                continue;
            _slots[entry.Key] = new Slot(entry, content.ToArray(), IsUnread: true);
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
