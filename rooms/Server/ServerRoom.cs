using Korvanth.Rooms.Client;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// A room as the server holds it. Whatever is done in it passes <see cref="Emit"/>, which gives it its number: that is the one
/// order in which every client applies it.
/// </summary>
internal sealed class ServerRoom : IPlayerDirectory
{
    private const int MaxKeptBytes = 16 << 20;
    private const int MaxFormerPlayers = 2000;

    private readonly RoomServer _server;
    private readonly Dictionary<int, string> _views = [];
    private readonly List<KeptItem> _kept = [];
    private readonly List<(int Number, Hashtable Record)> _formerPlayers = [];
    private readonly StreamRelay _streams;
    private readonly ByteWriter _item = new();
    private readonly ByteWriter _header = new();
    private readonly ByteWriter _content = new();
    private int _keptBytes;
    private int _lastItem;
    private int _lastNumber;
    private double? _emptySince;

    public string Name { get; }
    public string GameVersion { get; }
    public TypedLobby Lobby { get; }
    public RoomOptions Options { get; }
    public double CreatedAt { get; }

    /// <summary>The game's properties under texts, the room's own marks under byte keys.</summary>
    public Hashtable Table { get; } = [];

    /// <summary>Sorted by number, since numbers only grow.</summary>
    public List<Member> Members { get; } = [];
    public int Master { get; private set; }
    public MatchRules? Rules { get; }
    public bool IsClosedForGood { get; private set; }

    /// <summary>Milliseconds since the room was made.</summary>
    public uint Time => (uint)((_server.Now - CreatedAt) * 1000);

    /// <summary>Seconds of the server's clock.</summary>
    public double Now => _server.Now;

    /// <summary>Seconds as the clients see them.</summary>
    public double ClientTime => Protocol.ToRoomTime(Time);

    public ServerRoom(RoomServer server, string name, string gameVersion, EnterRequest request)
    {
        (_server, Name, GameVersion, Lobby, Options) = (server, name, gameVersion, request.Lobby, request.Options);
        CreatedAt = server.Now;
        _streams = new StreamRelay(this);
        foreach (var (key, value) in Options.Properties ?? [])
            if (key is string && value != null)
                Table[key] = value;
        Table[Room.MaxPlayersKey] = Options.MaxPlayers;
        Table[Room.IsOpenKey] = Options.IsOpen;
        Table[Room.IsVisibleKey] = Options.IsVisible;
        Table[Room.ExpectedUsersKey] = Array.Empty<string>();
        if (Table.ContainsKey("C0"))
            Rules = new MatchRules(server, this);
    }

    public bool IsOpen => Table[Room.IsOpenKey] is true && _keptBytes <= MaxKeptBytes;
    public bool IsVisible => Table[Room.IsVisibleKey] is true;
    public string[] ExpectedUsers => Table[Room.ExpectedUsersKey] as string[] ?? [];
    public int KeptBytes => _keptBytes;

    public Member? MemberOf(int number)
    {
        foreach (var member in Members)
            if (member.Number == number)
                return member;
        return null;
    }

    public Member? MemberOf(string userId) => Members.FirstOrDefault(member => member.UserId == userId);

    /// <summary>Players who are here and no practice players.</summary>
    public int ActivePersons => Members.Count(member => member.IsActive && !member.IsPractice);

    /// <summary>Objects of the scene are the master's.</summary>
    public bool Owns(Member member, int viewId) => member.Number == (ViewIds.OwnerOf(viewId) is > 0 and var owner ? owner : Master);

    public bool HasObject(Member member) => _views.Keys.Any(id => ViewIds.OwnerOf(id) == member.Number);

    PhotonPlayer? IPlayerDirectory.PlayerOf(int number) =>
        number > 0 && number <= _lastNumber ? new PhotonPlayer(false, number, null) : null;

    // ---- entering and leaving ----

    /// <summary>Whether there is a place for a user and for those whom he expects.</summary>
    public RefusalCode PlaceFor(string userId, bool isPractice, string[] friends)
    {
        var max = Options.MaxPlayers;
        if (max == 0)
            return RefusalCode.None;
        // A practice player gives his place to a person.
        var taken = Members.Count(member => isPractice || !member.IsPractice);
        var held = ExpectedUsers.Count(user => user != userId && MemberOf(user) == null);
        if (taken + held + 1 > max)
            return RefusalCode.RoomFull;
        var wanted = ExpectedUsers.Union(friends).Count(user => user != userId && MemberOf(user) == null);
        return taken + wanted + 1 > max ? RefusalCode.SlotError : RefusalCode.None;
    }

    /// <summary>Lets a user in, or back to his kept place, and tells him all that has happened so far.</summary>
    public void Enter(Connection connection, Hashtable ownTable, string[] friends, bool isCreator)
    {
        var member = MemberOf(connection.UserId!);
        var isBack = member != null;
        if (member == null)
        {
            if (!connection.IsPractice)
                MakeRoom();
            member = new Member(++_lastNumber, connection.UserId!, connection.IsPractice) { EnteredAt = _server.Now };
            if (Options.PublishUserId)
                member.Table[PhotonPlayer.UserIdKey] = member.UserId;
        }
        var brought = Permissions.Brought(this, ownTable);
        member.Table.Merge(brought);
        member.Connection = connection;
        if (!isBack)
            Members.Add(member);
        _emptySince = null;
        if (Master == 0)
            Master = member.Number;
        Rules?.OnEntering(member, isBack);

        // The others learn of him before he is among those who get items; he gets everything as it stands now.
        if (isBack)
        {
            EmitPlayer(ItemKind.PlayerBack, member, except: member);
            if (brought.Count > 0)
                Emit(ItemKind.PlayerProperties, member.Number, to => WriteTable(to, member.Number, brought), except: member);
        }
        else
            Emit(ItemKind.PlayerJoined, 0, to => WriteTable(to, member.Number, member.Table), except: member);

        connection.Enter(this, member);
        connection.Send(ToClient.Entered, to => WriteSnapshot(to, member, isCreator));
        connection.Replay(_kept.Select(item => item.Bytes));

        SetExpected([.. ExpectedUsers.Union(friends).Where(user => MemberOf(user) == null)]);
        ChooseMaster();
        Rules?.OnEntered(member);
    }

    /// <summary>His place is kept as long as the room's options say.</summary>
    public void Drop(Member member)
    {
        if (Options.PlayerTtl == 0)
        {
            Remove(member);
            return;
        }
        Detach(member);
        member.AwaySince = _server.Now;
        EmitPlayer(ItemKind.PlayerInactive, member);
        ChooseMaster();
        Rules?.OnAway(member);
    }

    public void Remove(Member member)
    {
        Detach(member);
        if (!Members.Remove(member))
            return;
        _formerPlayers.Add((member.Number, member.Record()));
        if (_formerPlayers.Count > MaxFormerPlayers)
            _formerPlayers.RemoveAt(0);
        EmitPlayer(ItemKind.PlayerLeft, member);
        foreach (var viewId in _views.Keys.Where(id => ViewIds.OwnerOf(id) == member.Number).ToArray())
            Forget(viewId);
        ChooseMaster();
        Rules?.OnGone(member);
    }

    public void Step()
    {
        Member? gone = null;
        var isEmpty = true;
        foreach (var member in Members)
        {
            isEmpty &= !member.IsActive;
            if (!member.IsActive && _server.Now - member.AwaySince >= Options.PlayerTtl / 1000.0)
                gone = member;
        }
        if (gone != null)
        {
            Rules?.OnExpired(gone);
            Remove(gone);
        }
        // Its creator may still be on his way in.
        if (isEmpty && (_lastNumber > 0 || _server.Now - CreatedAt > 20))
            _emptySince ??= _server.Now;
        else if (!isEmpty)
            Rules?.Step();
        if (_emptySince is { } since && _server.Now - since >= Options.EmptyRoomTtl / 1000.0)
            IsClosedForGood = true;
        _streams.Step(_server.Now);
        foreach (var member in Members)
            member.Connection?.FlushItems();
    }

    /// <summary>The last word to the rules; the server forgets the room after it.</summary>
    public void Close()
    {
        IsClosedForGood = true;
        foreach (var member in Members)
            Detach(member);
        Rules?.OnClosed();
    }

    private void Detach(Member member)
    {
        if (member.Connection == null)
            return;
        _streams.Forget(member.Connection);
        member.Connection.FlushItems();
        member.Connection.Leave();
        member.Connection = null;
    }

    private void MakeRoom()
    {
        if (Options.MaxPlayers > 0 && Members.Count >= Options.MaxPlayers)
            if (Members.LastOrDefault(member => member.IsPractice) is { } practice)
                SendAway(practice);
    }

    /// <summary>Tells a practice player to go; his place is free at once.</summary>
    public void SendAway(Member practice)
    {
        SendEvent(practice, MatchEvents.Removed, null);
        Remove(practice);
    }

    private void ChooseMaster()
    {
        var active = Members.Where(member => member.IsActive).ToArray();
        var current = active.FirstOrDefault(member => member.Number == Master);
        if (current is { IsPractice: false })
            return;
        // A practice player holds the office only as long as there is nobody else.
        SetMaster(active.FirstOrDefault(member => !member.IsPractice) ?? current ?? active.FirstOrDefault());
    }

    private void SetMaster(Member? next)
    {
        if (next?.Number == Master)
            return;
        Master = next?.Number ?? 0;
        if (next != null)
            EmitPlayer(ItemKind.Master, next);
    }

    private void SetExpected(string[] users)
    {
        if (!users.SequenceEqual(ExpectedUsers))
            SetProperties(new() { [Room.ExpectedUsersKey] = users });
    }

    private void WriteSnapshot(ByteWriter to, Member self, bool isCreator)
    {
        to.Bool(isCreator);
        to.Text(Name);
        to.Double(CreatedAt);
        to.Packed(_lastItem);
        to.Packed(Master);
        to.Packed(self.Number);
        to.Packed(Members.Count);
        foreach (var member in Members)
        {
            to.Packed(member.Number);
            to.Bool(!member.IsActive);
            ValueCodec.WriteTable(to, member.Table);
        }
        to.Packed(_formerPlayers.Count);
        foreach (var (number, record) in _formerPlayers)
            WriteTable(to, number, record);
        ValueCodec.WriteTable(to, Table);
    }

    // ---- what the server itself does ----

    /// <summary>Writes room properties as one update.</summary>
    public void SetProperties(Hashtable changes)
    {
        Table.Merge(changes);
        Emit(ItemKind.RoomProperties, 0, to => ValueCodec.WriteTable(to, changes));
        Rules?.OnRoomChanged(changes);
    }

    public void SetProperties(Member member, Hashtable changes)
    {
        member.Table.Merge(changes);
        Emit(ItemKind.PlayerProperties, 0, to => WriteTable(to, member.Number, changes));
    }

    public void SendEvent(Member target, byte code, object? content) =>
        SendEvent(code, content, new Audience(ReceiverGroup.All, [target.Number]));

    public void SendEvent(byte code, object? content, Audience audience) =>
        Emit(
            ItemKind.Event,
            0,
            to =>
            {
                to.Byte(code);
                ValueCodec.Write(to, content, "The content of an event");
            },
            audience
        );

    public Audience EverybodyBut(Member member) =>
        new(ReceiverGroup.All, [.. Members.Select(other => other.Number).Where(number => number != member.Number)]);

    // ---- what clients ask for ----

    /// <summary>Applies one item of a client, or refuses it. False: it cannot be read.</summary>
    public bool Take(Member from, ItemKind kind, ReadOnlySpan<byte> content)
    {
        var reader = new ByteReader(content);
        switch (kind)
        {
            case ItemKind.RoomProperties:
                var changes = ValueCodec.ReadTable(ref reader, this);
                if (!reader.Failed)
                    TakeRoomProperties(from, changes);
                break;
            case ItemKind.PlayerProperties:
                var number = reader.Packed();
                changes = ValueCodec.ReadTable(ref reader, this);
                if (!reader.Failed && MemberOf(number) is { } target)
                    TakePlayerProperties(from, target, changes);
                break;
            case ItemKind.Event:
                TakeEvent(from, ref reader);
                break;
            case ItemKind.Create:
                TakeCreation(from, content);
                break;
            case ItemKind.Destroy:
                var viewId = reader.Packed();
                if (reader.Failed || !_views.ContainsKey(viewId) || !Owns(from, viewId))
                    break;
                Emit(ItemKind.Destroy, from.Number, content);
                Forget(viewId);
                Rules?.OnDestroyed(from, viewId);
                break;
            case ItemKind.Call:
                return TakeCall(from, content);
            case ItemKind.Master:
                number = reader.Packed();
                if (!reader.Failed && from.Number == Master)
                    SetMaster(NextActive(number));
                break;
            default:
                return false;
        }
        return !reader.Failed;
    }

    public bool TakeStream(Connection from, int order, int after, int viewId, ReadOnlySpan<byte> content)
    {
        var reader = new ByteReader(content);
        if (viewId == 0)
        {
            var (audience, code) = ReadEventHead(ref reader);
            var value = reader.Rest;
            ValueCodec.Skip(ref reader);
            if (reader.Failed || !reader.AtEnd)
                return false;
            if (Permissions.MayRaise(code))
                _streams.Put(StreamKey.OfEvent(from.Member!.Number, code), from, order, after, audience, value);
            return true;
        }
        while (!reader.AtEnd)
            ValueCodec.Skip(ref reader);
        if (reader.Failed)
            return false;
        if (_views.ContainsKey(viewId) && Owns(from.Member!, viewId) && Rules?.Judge(from.Member!, viewId, content) != false)
            _streams.Put(StreamKey.OfView(viewId), from, order, after, Audience.Others, content);
        return true;
    }

    private void TakeRoomProperties(Member from, Hashtable changes)
    {
        var (allowed, refused) = Permissions.OfRoom(this, from, changes);
        if (allowed.Count > 0 && ValueCodec.SizeOf(Table, allowed) > Protocol.MaxRoomTable)
            (allowed, refused) = ([], changes);
        if (allowed.Count > 0)
        {
            Table.Merge(allowed);
            Emit(ItemKind.RoomProperties, from.Number, to => ValueCodec.WriteTable(to, allowed));
        }
        if (refused.Count > 0)
            Emit(ItemKind.RoomSetBack, 0, to => ValueCodec.WriteTable(to, Present(Table, refused)), only: from);
        if (allowed.Count > 0)
            Rules?.OnRoomChanged(allowed);
    }

    private void TakePlayerProperties(Member from, Member target, Hashtable changes)
    {
        var (allowed, refused) = Permissions.OfPlayer(this, from, target, changes);
        if (allowed.Count > 0 && ValueCodec.SizeOf(target.Table, allowed) > Protocol.MaxPlayerTable)
            (allowed, refused) = ([], changes);
        if (allowed.Count > 0)
        {
            target.Table.Merge(allowed);
            Emit(ItemKind.PlayerProperties, from.Number, to => WriteTable(to, target.Number, allowed));
        }
        if (refused.Count > 0)
            Emit(ItemKind.PlayerSetBack, 0, to => WriteTable(to, target.Number, Present(target.Table, refused)), only: from);
    }

    private void TakeEvent(Member from, ref ByteReader reader)
    {
        var (audience, code) = ReadEventHead(ref reader);
        var value = reader.Rest;
        if (audience.Targets is { Length: 0 } || MatchEvents.IsForServer(code))
        {
            var content = ValueCodec.Read(ref reader, this);
            if (!reader.Failed)
                Rules?.OnEvent(from, code, content);
            return;
        }
        ValueCodec.Skip(ref reader);
        if (reader.Failed || !Permissions.MayRaise(code))
            return;
        _content.Clear();
        _content.Byte(code);
        _content.Raw(value);
        Emit(ItemKind.Event, from.Number, _content.Written, audience);
    }

    private static (Audience Audience, byte Code) ReadEventHead(ref ByteReader reader)
    {
        var group = (ReceiverGroup)reader.Byte();
        var targets = reader.Bool() ? reader.Array<int>() : null;
        return (new Audience(group, targets), reader.Byte());
    }

    private void TakeCreation(Member from, ReadOnlySpan<byte> content)
    {
        var reader = new ByteReader(content);
        var viewId = reader.Packed();
        var name = reader.Text() ?? "";
        var isOfScene = ViewIds.OwnerOf(viewId) == 0;
        if (viewId == 0 || !Owns(from, viewId) || _views.ContainsKey(viewId) || isOfScene && HasSceneObject(name))
        {
            Emit(ItemKind.CreationRefused, 0, to => to.Packed(viewId), only: from);
            return;
        }
        _views[viewId] = name;
        Keep(viewId, Emit(ItemKind.Create, from.Number, content));
    }

    private bool HasSceneObject(string name) => _views.Any(view => ViewIds.OwnerOf(view.Key) == 0 && view.Value == name);

    private bool TakeCall(Member from, ReadOnlySpan<byte> content)
    {
        var reader = new ByteReader(content);
        var viewId = reader.Packed();
        var isKept = reader.Bool();
        reader.SkipText();
        ValueCodec.SkipList(ref reader);
        if (reader.Failed || !reader.AtEnd)
            return false;
        if (!_views.ContainsKey(viewId))
            return true;
        var item = Emit(ItemKind.Call, from.Number, content);
        if (isKept)
            Keep(viewId, item);
        return true;
    }

    private Member? NextActive(int number)
    {
        var active = Members.Where(member => member.IsActive).ToArray();
        return active.FirstOrDefault(member => member.Number >= number) ?? active.FirstOrDefault();
    }

    private static Hashtable Present(Hashtable table, Hashtable keys)
    {
        var present = new Hashtable(keys.Count);
        foreach (var (key, _) in keys)
            present[key] = table[key];
        return present;
    }

    // ---- the order ----

    private void Keep(int viewId, ReadOnlySpan<byte> item)
    {
        _kept.Add(new KeptItem(viewId, item.ToArray()));
        _keptBytes += item.Length;
    }

    private void Forget(int viewId)
    {
        _views.Remove(viewId);
        _streams.Forget(viewId);
        _kept.RemoveAll(item => item.ViewId == viewId);
        _keptBytes = _kept.Sum(item => item.Bytes.Length);
    }

    private static void WriteTable(ByteWriter to, int number, Hashtable table)
    {
        to.Packed(number);
        ValueCodec.WriteTable(to, table);
    }

    private void EmitPlayer(ItemKind kind, Member about, Member? except = null) =>
        Emit(kind, 0, to => to.Packed(about.Number), except: except);

    private void Emit(ItemKind kind, int sender, Action<ByteWriter> write, Member? only = null, Member? except = null) =>
        Emit(
            kind,
            sender,
            write,
            only != null ? new Audience(ReceiverGroup.All, [only.Number])
                : except != null ? EverybodyBut(except)
                : Audience.Everybody
        );

    private void Emit(ItemKind kind, int sender, Action<ByteWriter> write, Audience audience)
    {
        _content.Clear();
        write(_content);
        Emit(kind, sender, _content.Written, audience);
    }

    private ReadOnlySpan<byte> Emit(ItemKind kind, int sender, ReadOnlySpan<byte> content) =>
        Emit(kind, sender, content, Audience.Everybody);

    /// <summary>Gives the item its number and puts it into everybody's next message. Those whom it does not concern get the number alone.</summary>
    private ReadOnlySpan<byte> Emit(ItemKind kind, int sender, ReadOnlySpan<byte> content, Audience audience)
    {
        var header = new ItemHeader(++_lastItem, Time, sender);
        if (sender != 0 && MemberOf(sender)?.Connection is { } from)
            from.LastItem = _lastItem;
        if (!audience.IsEverybody)
        {
            Compose(ItemKind.None, header, default);
            foreach (var member in Members)
                if (!audience.Includes(member, sender))
                    member.Connection?.Add(_item.Written);
        }
        Compose(kind, header, content);
        foreach (var member in Members)
            if (audience.Includes(member, sender))
                member.Connection?.Add(_item.Written);
        return _item.Written;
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

    private readonly record struct KeptItem(int ViewId, byte[] Bytes);
}
