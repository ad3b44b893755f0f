using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// The one order of a room: whatever is done in it gets its number here and goes to everybody. What later joiners must know is kept,
/// with its first number and time, until the view that it belongs to is destroyed.
/// </summary>
internal sealed class RoomOrder(ServerRoom room)
{
    private readonly List<KeptItem> _kept = [];
    private readonly Dictionary<string, int> _keptOfUsers = [];
    private readonly ByteWriter _item = new();
    private readonly ByteWriter _header = new();
    private readonly ByteWriter _content = new();

    /// <summary>The number of the last item.</summary>
    public int Last { get; private set; }
    public int KeptBytes { get; private set; }

    /// <summary>Counted by user, so that nobody gets a new share by coming in again.</summary>
    public int KeptOf(Member member) => _keptOfUsers.GetValueOrDefault(member.UserId);

    public IEnumerable<byte[]> Kept => _kept.Select(item => item.Bytes);

    public void Add(ItemKind kind, int sender, Action<ByteWriter> write, Audience audience)
    {
        _content.Clear();
        write(_content);
        Add(kind, sender, _content.Written, audience);
    }

    /// <summary>Puts the item into everybody's next message. Those whom it does not concern get the number alone.</summary>
    /// <param name="sender">A player's number; 0 is the server.</param>
    /// <param name="keptWith">The view with which the item is forgotten; 0 does not keep it.</param>
    public void Add(ItemKind kind, int sender, ReadOnlySpan<byte> content, Audience audience, int keptWith = 0)
    {
        var header = new ItemHeader(++Last, room.Time, sender);
        if (sender != 0 && room.MemberOf(sender)?.Connection is { } from)
            from.LastItem = Last;
        if (!audience.IsEverybody)
        {
            Compose(ItemKind.None, header, default);
            foreach (var member in room.Members)
                if (!audience.Includes(member, sender))
                    member.Connection?.Add(_item.Written);
        }
        Compose(kind, header, content);
        foreach (var member in room.Members)
            if (audience.Includes(member, sender))
                member.Connection?.Add(_item.Written);
        if (keptWith == 0)
            return;
        var kept = new KeptItem(keptWith, room.MemberOf(sender)?.UserId ?? "", _item.Written.ToArray());
        _kept.Add(kept);
        Count(kept, +1);
    }

    public void Forget(int viewId)
    {
        foreach (var item in _kept)
            if (item.ViewId == viewId)
                Count(item, -1);
        _kept.RemoveAll(item => item.ViewId == viewId);
    }

    private void Count(KeptItem item, int sign)
    {
        KeptBytes += sign * item.Bytes.Length;
        _keptOfUsers[item.UserId] = _keptOfUsers.GetValueOrDefault(item.UserId) + sign * item.Bytes.Length;
    }

    private void Compose(ItemKind kind, ItemHeader header, ReadOnlySpan<byte> content)
    {
        _item.Clear();
        _item.Byte((byte)kind);
        _header.Clear();
        header.Write(_header);
        _item.Packed(_header.Length + content.Length);
        _item.Raw(_header.Written);
        _item.Raw(content);
    }

    /// <param name="UserId">Whose it is; empty for the server.</param>
    private readonly record struct KeptItem(int ViewId, string UserId, byte[] Bytes);
}
