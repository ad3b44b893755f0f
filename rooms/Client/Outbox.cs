using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>
/// The reliable items of this frame. They are sent as one message, which the server applies without interruption. Messages are kept until the
/// server has confirmed them, because a lost connection can swallow them.
/// </summary>
internal sealed class Outbox
{
    private readonly Queue<(int Count, byte[] Message)> _unconfirmed = [];
    private readonly ByteWriter _message = new(1024);
    private readonly ByteWriter _item = new();

    /// <summary>The number of items since the room was joined. Streams contain it, so that none overtakes an earlier item.</summary>
    public int Count { get; private set; }

    public bool IsEmpty => _message.Length <= 1;

    /// <summary>Adds nothing if writing fails or the content is larger than allowed.</summary>
    public void Add(ItemKind kind, int limit, string what, Action<ByteWriter> write)
    {
        _item.Clear();
        write(_item);
        if (_item.Length > limit)
            throw new ArgumentException($"{what} takes {_item.Length} bytes; at most {limit} can be sent.");
        if (_message.Length == 0)
            _message.Byte((byte)ToServer.Items);
        _message.Byte((byte)kind);
        _message.Block(_item.Written);
        Count++;
    }

    public bool WouldOverflow => _message.Length > Protocol.MaxMessage / 2;

    public ReadOnlySpan<byte> Message => _message.Written;

    /// <summary>The message was sent, or has to wait until the connection is back.</summary>
    public void Sent()
    {
        _unconfirmed.Enqueue((Count, _message.Written.ToArray()));
        _message.Clear();
    }

    /// <param name="items">How many items the server has received since the room was joined.</param>
    public void Confirm(int items)
    {
        while (_unconfirmed.TryPeek(out var oldest) && oldest.Count <= items)
            _unconfirmed.Dequeue();
    }

    public IEnumerable<byte[]> Unconfirmed => _unconfirmed.Select(sent => sent.Message);

    public void Reset()
    {
        _message.Clear();
        _unconfirmed.Clear();
        Count = 0;
    }
}
