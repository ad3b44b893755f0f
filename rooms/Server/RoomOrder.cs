using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// The order of everything that happens in a room. Each item gets a number and is sent to everybody. Items that later players need are kept
/// with their number and time until their view is destroyed.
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

    /// <summary>Counted by user, so that rejoining does not reset the limit.</summary>
    public int KeptOf(Member member) => _keptOfUsers.GetValueOrDefault(member.UserId);

    public IEnumerable<byte[]> Kept => _kept.Select(item => item.Bytes);

    public void Add(ItemKind kind, int sender, Action<ByteWriter> write, Audience audience)
    {
        _content.Clear();
        write(_content);
        Add(kind, sender, _content.Written, audience);
    }

    /// <summary>Adds the item to everybody's next message. Players who must not receive it only get the number.</summary>
    /// <param name="sender">The id of a player. 0 for the server.</param>
    /// <param name="keptWith">The item is deleted together with this view. 0 to not keep it.</param>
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

    /// <param name="UserId">The user who has sent it. Empty for the server.</param>
    private readonly record struct KeptItem(int ViewId, string UserId, byte[] Bytes);
}
