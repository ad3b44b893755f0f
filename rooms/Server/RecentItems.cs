using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// The latest items of a room. Players who have lost the connection for a while get those that they have missed. The bytes are in one buffer,
/// where new items replace the oldest ones, because each item would otherwise be garbage a minute later.
/// </summary>
internal sealed class RecentItems
{
    /// <summary>Milliseconds. A lost connection is noticed after 15 seconds, and the game gives up 20 seconds later.</summary>
    private const uint Longest = 60_000;
    private const int MaxBytes = 2 << 20;

    /// <summary>Ten times what a match of ten sends in a minute. With more, a player could keep the server busy by returning all the time.</summary>
    private const int MaxItems = 10_000;

    /// <summary>Enough for a match of ten. The buffer only grows if players send more.</summary>
    private const int UsualBytes = 256 << 10;

    private readonly Queue<Item> _items = new(1024);
    private byte[] _bytes = new byte[UsualBytes];

    /// <summary>Where the last item ends.</summary>
    private int _end;

    public void Add(ItemHeader header, Audience audience, ReadOnlySpan<byte> bytes)
    {
        while (_items.TryPeek(out var oldest) && (header.Time - oldest.Header.Time > Longest || _items.Count == MaxItems))
            _items.Dequeue();
        int? start;
        while ((start = FindRoom(bytes.Length)) == null)
            if (_bytes.Length < MaxBytes)
                Grow();
            else
                _items.Dequeue();
        bytes.CopyTo(_bytes.AsSpan(start.Value));
        _end = start.Value + bytes.Length;
        _items.Enqueue(new Item(header, audience, start.Value, bytes.Length));
    }

    /// <summary>Returns all items after this number, or null if some are no longer known.</summary>
    public Item[]? After(int number, int last)
    {
        if (number > last)
            return null;
        var missed = _items.SkipWhile(item => item.Header.Number <= number).ToArray();
        return missed.Length == last - number ? missed : null;
    }

    /// <summary>Only valid until the next item is added.</summary>
    public ReadOnlySpan<byte> BytesOf(Item item) => _bytes.AsSpan(item.Start, item.Length);

    /// <summary>Returns where so many bytes can be, or null if they would replace an item.</summary>
    private int? FindRoom(int length)
    {
        if (!_items.TryPeek(out var oldest))
            return length <= _bytes.Length ? 0 : null;
        if (_end <= oldest.Start)
            return _end + length <= oldest.Start ? _end : null;
        return _end + length <= _bytes.Length ? _end
            : length <= oldest.Start ? 0
            : null;
    }

    private void Grow()
    {
        var larger = new byte[_bytes.Length * 2];
        _end = 0;
        for (var left = _items.Count; left > 0; left--)
        {
            var item = _items.Dequeue();
            BytesOf(item).CopyTo(larger.AsSpan(_end));
            _items.Enqueue(item with { Start = _end });
            _end += item.Length;
        }
        _bytes = larger;
    }

    public readonly record struct Item(ItemHeader Header, Audience Audience, int Start, int Length);
}
