using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>A client's connection, its limits, and the data that waits to be sent.</summary>
internal sealed class Connection(ILink link)
{
    private const int MaxUnsent = 8 << 20;
    private const int UnreadableAllowed = 10;

    private readonly ByteWriter _items = new(1024);
    private readonly ByteWriter _message = new(1024);

    // High enough for 240 frames per second. The game sends far less.
    private Allowance _messages = new(500, 3000);
    private Allowance _itemsAllowed = new(100, 1000);
    private Allowance _bytesAllowed = new(64 << 10, 1 << 20);
    private Allowance _unreadable = new(UnreadableAllowed / 10.0, UnreadableAllowed);

    public ILink Link { get; } = link;
    public double OpenedAt { get; init; }

    // Set at sign-in:
    public string GameVersion { get; set; } = "";
    public string? UserId { get; set; }
    public bool IsPractice { get; set; }

    /// <summary>The backend has not answered yet. Until then the client cannot send another request.</summary>
    public bool IsAsking { get; set; }

    public ServerRoom? Room { get; set; }
    public Member? Member { get; set; }

    /// <summary>The stream items that have reached this client.</summary>
    public Receipt Receipt { get; set; }

    public bool MayTakeMessage(double now) => _messages.Take(1, now);

    public bool MayTakeItem(int bytes, double now) => _itemsAllowed.Take(1, now) && _bytesAllowed.Take(bytes, now);

    /// <summary>Streams use the same limit, because everybody else in the room receives them too.</summary>
    public bool MayTakeStreams(int bytes, double now) => _bytesAllowed.Take(bytes, now);

    /// <summary>Returns false after too many invalid messages.</summary>
    public bool ForgivesUnreadable(double now) => _unreadable.Take(1, now);

    public void Send(ToClient kind, Action<ByteWriter> write)
    {
        _message.Clear();
        _message.Byte((byte)kind);
        write(_message);
        Link.Send(_message.Written, reliable: true);
    }

    public void Add(ReadOnlySpan<byte> item)
    {
        _items.Raw(item);
        if (_items.Length > Protocol.MaxMessage / 2)
            FlushItems();
    }

    /// <summary>Sends the events from before this client joined.</summary>
    public void Replay(IEnumerable<byte[]> items)
    {
        FlushItems();
        foreach (var item in items)
        {
            _items.Raw(item);
            if (_items.Length > Protocol.MaxMessage / 2)
                FlushItems(isReplay: true);
        }
        FlushItems(isReplay: true);
    }

    public void FlushItems(bool isReplay = false)
    {
        if (_items.Length == 0 || Room == null)
            return;
        _message.Clear();
        _message.Byte((byte)ToClient.Items);
        _message.Bool(isReplay);
        _message.Packed(Room.Members.Count);
        _message.Raw(_items.Written);
        _items.Clear();
        Link.Send(_message.Written, reliable: true);
        CutIfStuck();
    }

    /// <summary>A client that reads too slowly would fill the server's memory.</summary>
    public void CutIfStuck()
    {
        if (Link.UnsentBytes > MaxUnsent)
            Link.Close(DisconnectCause.ServerLogic);
    }

    public void Enter(ServerRoom room, Member member)
    {
        (Room, Member, Receipt) = (room, member, default);
        _items.Clear();
    }

    public void Leave()
    {
        (Room, Member) = (null, null);
        _items.Clear();
    }
}
