using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>The latest items of a room. Players who have lost the connection for a while get those that they have missed.</summary>
internal sealed class RecentItems
{
    /// <summary>Milliseconds. A lost connection is noticed after 15 seconds, and the game gives up 20 seconds later.</summary>
    private const uint Longest = 60_000;
    private const int MaxBytes = 2 << 20;

    private readonly Queue<Item> _items = [];
    private int _bytes;

    public void Add(Item item)
    {
        _items.Enqueue(item);
        _bytes += item.Bytes.Length;
        while (_bytes > MaxBytes || item.Header.Time - _items.Peek().Header.Time > Longest)
            _bytes -= _items.Dequeue().Bytes.Length;
    }

    /// <summary>Returns all items after this number, or null if some are no longer known.</summary>
    public Item[]? After(int number, int last)
    {
        if (number > last)
            return null;
        var missed = _items.SkipWhile(item => item.Header.Number <= number).ToArray();
        return missed.Length == last - number ? missed : null;
    }

    public sealed record Item(ItemHeader Header, Audience Audience, byte[] Bytes);
}
