using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// The order of everything that happens in a room. Each item gets a number and is sent to everybody. Items that later players need are kept
/// with their number and time until their view is destroyed.
/// </summary>
internal sealed class RoomOrder(ServerRoom room)
{
    /// <summary>Milliseconds. Later, nobody can take back a call any more.</summary>
    private const uint LongestDoubt = 15_000;

    private readonly List<KeptItem> _kept = [];
    private readonly Dictionary<string, int> _keptOfUsers = [];
    private readonly RecentItems _recent = new();
    private readonly ByteWriter _item = new();
    private readonly ByteWriter _header = new();
    private readonly ByteWriter _content = new();

    /// <summary>The number of the last item.</summary>
    public int Last { get; private set; }
    public int KeptBytes { get; private set; }

    /// <summary>Counted by user, so that rejoining does not reset the limit.</summary>
    public int KeptOf(Member member) => _keptOfUsers.GetValueOrDefault(member.UserId);

    public IEnumerable<byte[]> Kept => _kept.Select(item => item.Bytes);

    /// <summary>The creation of an object and the kept calls to it.</summary>
    public IEnumerable<byte[]> KeptWith(int viewId) => _kept.Where(item => item.ViewId == viewId).Select(item => item.Bytes);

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
        var from = sender == 0 ? null : room.MemberOf(sender);
        var isFromMaster = sender != 0 && sender == room.Master;
        var caller = kind == ItemKind.Call ? from : null;
        var header = new ItemHeader(++Last, room.Time, sender, isFromMaster, caller?.Team ?? 0, caller?.Place);
        if (from is { IsActive: true })
            from.Visit.LastItem = Last;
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
        _recent.Add(header, audience, _item.Written);
        if (keptWith == 0)
            return;
        var kept = new KeptItem(Last, room.Time, keptWith, from?.UserId ?? "", _item.Written.ToArray());
        _kept.Add(kept);
        Count(kept, +1);
    }

    /// <summary>Returns all items after this number, or null if the room no longer knows some of them.</summary>
    public RecentItems.Item[]? FindMissed(int number) => _recent.After(number, Last);

    public void SendMissed(RecentItems.Item[] items, Member to)
    {
        foreach (var item in items)
        {
            var isFor = item.Audience.Includes(to, item.Header.Sender);
            if (!isFor)
                Compose(ItemKind.None, item.Header, default);
            to.Connection!.Add(isFor ? _recent.BytesOf(item) : _item.Written);
        }
    }

    /// <summary>
    /// Deletes calls that all clients have ignored, so that players who join later don't receive them. The master client can say so about
    /// the calls of others. Otherwise it takes two players, because nobody may erase what they have done.
    /// </summary>
    public void TakeBack(HashSet<int> numbers, Member by)
    {
        for (var i = _kept.Count - 1; i >= 0 && room.Time - _kept[i].Time < LongestDoubt; i--)
        {
            var item = _kept[i];
            if (item.Bytes[0] != (byte)ItemKind.Call || !numbers.Contains(item.Number))
                continue;
            var isSure = by.Number == room.Master && item.UserId != by.UserId || item.DoubtedBy is { } first && first != by.UserId;
            if (!isSure)
            {
                item.DoubtedBy = by.UserId;
                continue;
            }
            Count(item, -1);
            _kept.RemoveAt(i);
            TellNewcomers(item.Number);
        }
    }

    /// <summary>Players who have joined in the meantime have received the call.</summary>
    private void TellNewcomers(int number)
    {
        foreach (var member in room.Members)
            if (member.IsActive && member.Visit.JoinedAfter >= number)
                Add(ItemKind.TakeBack, 0, to => to.Packed(number), Audience.Only(member));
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
    private sealed record KeptItem(int Number, uint Time, int ViewId, string UserId, byte[] Bytes)
    {
        /// <summary>The first user who has said that the call does not count.</summary>
        public string? DoubtedBy { get; set; }
    }
}
