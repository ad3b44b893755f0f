using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>One stay in one room: its players, properties and objects, and the queue through which the room's order reaches them.</summary>
internal sealed class RoomSession : IPlayerDirectory
{
    private readonly RoomClient _client;
    private readonly GuardedHost _host;
    private readonly ViewIds _viewIds;
    private readonly Outbox _outbox;
    private readonly double _startedAt;

    private readonly SortedDictionary<int, PhotonPlayer> _players = [];
    private readonly Dictionary<int, PhotonPlayer> _formerPlayers = [];
    private readonly Dictionary<int, string> _views = [];
    private readonly Queue<ItemMessage> _queue = [];
    private readonly StreamInbox _streams = new();
    private readonly Dictionary<byte, PendingEvent> _unreliableEvents = [];
    private readonly HashSet<byte> _unknownEvents = [];
    private readonly ByteWriter _streamMessage = new(1500);
    private readonly ByteWriter _streamItem = new();

    private int _master;
    private int _applied;
    private double _nextStreams;
    private bool _isClosed;

    public Room Room { get; }
    public PhotonPlayer Local { get; }
    public PhotonPlayer[] PlayerList { get; private set; }
    public PhotonPlayer? Master => _players.GetValueOrDefault(_master);
    public bool IsMaster => _master == Local.actorID;

    /// <summary>Reads the server's answer to the request that led here.</summary>
    public RoomSession(
        RoomClient client,
        GuardedHost host,
        PhotonPlayer local,
        Hashtable brought,
        ViewIds viewIds,
        Outbox outbox,
        ref ByteReader from
    )
    {
        (_client, _host, Local, _viewIds, _outbox) = (client, host, local, viewIds, outbox);
        Room = new Room(client, from.Text() ?? "");
        _startedAt = from.Double();
        _applied = from.Packed();
        _master = from.Packed();
        var own = from.Packed();
        for (var left = from.Count(3); left > 0 && !from.Failed; left--)
        {
            var number = from.Packed();
            var isInactive = from.Bool();
            var table = ValueCodec.ReadTable(ref from, this);
            var player = number == own ? local : new PhotonPlayer(false, number, null);
            player.actorID = number;
            player.IsInactive = isInactive;
            player.Shared.Enter(player == local ? brought : [], table);
            player.Client = client;
            _players[number] = player;
        }
        for (var left = from.Count(2); left > 0 && !from.Failed; left--)
        {
            var number = from.Packed();
            _formerPlayers[number] = new PhotonPlayer(false, number, ValueCodec.ReadTable(ref from, this));
        }
        // Last, because it may name players.
        Room.Shared.Put(ValueCodec.ReadTable(ref from, this));
        Room.PlayerCount = _players.Count;
        PlayerList = [.. _players.Values];
        if (local.actorID != own)
            from.Fail();
    }

    public double Time(double serverTime) => Protocol.FirstSecond + Math.Max(0, serverTime - _startedAt);

    public PhotonPlayer? Find(int number) => _players.GetValueOrDefault(number);

    /// <summary>Also finds those who have left.</summary>
    public PhotonPlayer? PlayerOf(int number) => _players.GetValueOrDefault(number) ?? _formerPlayers.GetValueOrDefault(number);

    public bool IsMine(int viewId) =>
        _views.ContainsKey(viewId) && (ViewIds.OwnerOf(viewId) == Local.actorID || ViewIds.OwnerOf(viewId) == 0 && IsMaster);

    // ---- what comes in ----

    public void Put(ReadOnlySpan<byte> items)
    {
        if (_isClosed)
            return;
        var reader = new ByteReader(items);
        var isReplay = reader.Bool();
        Room.PlayerCount = reader.Packed();
        if (!reader.AtEnd)
            _queue.Enqueue(new ItemMessage(reader.Rest.ToArray(), isReplay));
    }

    public void PutStreams(ref ByteReader from)
    {
        if (!_isClosed)
            _streams.Put(ref from);
    }

    /// <summary>Applies what has come, as long as the game lets the queue run. False: the server sent what cannot be read.</summary>
    public bool Work()
    {
        while (_client.isMessageQueueRunning && !_isClosed && _queue.TryPeek(out var message))
        {
            if (!ApplyNext(message))
                return false;
            if (message.IsDone && !_isClosed)
                _queue.Dequeue();
        }
        if (_client.isMessageQueueRunning && !_isClosed)
            foreach (var (entry, content) in _streams.Take(_applied))
                if (_client.isMessageQueueRunning && !_isClosed)
                    Apply(entry, content);
        return true;
    }

    /// <summary>The client is about to leave: nothing that still comes counts.</summary>
    public void Close()
    {
        _isClosed = true;
        _queue.Clear();
    }

    /// <summary>Gives all objects back to the game and makes the local player nobody's again.</summary>
    public void End()
    {
        Close();
        foreach (var viewId in _views.Keys.ToArray())
            Remove(viewId);
        Local.Shared.Leave();
        Local.actorID = PhotonPlayer.NoNumber;
        Local.IsInactive = false;
        foreach (var player in _players.Values)
            if (player != Local)
                player.Client = null;
    }

    private bool ApplyNext(ItemMessage message)
    {
        var reader = new ByteReader(message.Bytes.AsSpan(message.Next));
        var kind = (ItemKind)reader.Byte();
        var content = new ByteReader(reader.Block());
        message.Next = message.Bytes.Length - reader.Left;
        if (reader.Failed)
            return false;

        var header = ItemHeader.Read(ref content);
        var info = new PhotonMessageInfo
        {
            sender = header.Sender == 0 ? null : PlayerOf(header.Sender),
            timestamp = Protocol.ToRoomTime(header.Time),
            replayed = message.IsReplay,
        };
        if (!message.IsReplay)
            _applied = header.Number;
        Apply(kind, ref content, header.Sender, info);
        return !content.Failed;
    }

    private void Apply(ItemKind kind, ref ByteReader from, int sender, PhotonMessageInfo info)
    {
        var isOwn = sender == Local.actorID && !info.replayed;
        switch (kind)
        {
            case ItemKind.None:
                break;
            case ItemKind.RoomProperties or ItemKind.RoomSetBack:
                var changes = ValueCodec.ReadTable(ref from, this);
                if (!from.Failed)
                    ApplyRoom(kind, changes, isOwn);
                break;
            case ItemKind.PlayerProperties or ItemKind.PlayerSetBack:
                var number = from.Packed();
                changes = ValueCodec.ReadTable(ref from, this);
                if (!from.Failed && Find(number) is { } changed)
                    ApplyPlayer(kind, changed, changes, isOwn);
                break;
            case ItemKind.Event:
                var code = from.Byte();
                var content = ValueCodec.Read(ref from, this);
                if (!from.Failed)
                    Raise(code, content, sender);
                break;
            case ItemKind.Create:
                if (!isOwn)
                    CreateFor(ref from, info);
                break;
            case ItemKind.CreationRefused or ItemKind.Destroy:
                Remove(from.Packed());
                break;
            case ItemKind.Call:
                Call(ref from, info);
                break;
            case ItemKind.PlayerJoined:
                number = from.Packed();
                var table = ValueCodec.ReadTable(ref from, this);
                if (from.Failed)
                    break;
                var joined = new PhotonPlayer(false, number, table) { Client = _client };
                _players[number] = joined;
                PlayerList = [.. _players.Values];
                _host.Notify(PhotonNetworkingMessage.OnPlayerConnected, joined);
                break;
            case ItemKind.PlayerBack or ItemKind.PlayerInactive:
                if (Find(from.Packed()) is { } player)
                {
                    player.IsInactive = kind == ItemKind.PlayerInactive;
                    _host.Notify(PhotonNetworkingMessage.OnPlayerActivityChanged, player);
                }
                break;
            case ItemKind.PlayerLeft:
                if (Find(from.Packed()) is { } left)
                    Leave(left);
                break;
            case ItemKind.Master:
                _master = from.Packed();
                if (Master is { } master)
                    _host.Notify(PhotonNetworkingMessage.OnMasterClientSwitched, master);
                break;
            default:
                from.Fail();
                break;
        }
    }

    private void ApplyRoom(ItemKind kind, Hashtable changes, bool isOwn)
    {
        if (isOwn)
        {
            Room.Shared.Confirm(changes);
            return;
        }
        var applied = kind == ItemKind.RoomSetBack ? Room.Shared.SetBack(changes) : Room.Shared.PutRemote(changes);
        NotifyRoomChange(applied);
    }

    private void ApplyPlayer(ItemKind kind, PhotonPlayer player, Hashtable changes, bool isOwn)
    {
        if (isOwn)
        {
            player.Shared.Confirm(changes);
            return;
        }
        var applied = kind == ItemKind.PlayerSetBack ? player.Shared.SetBack(changes) : player.Shared.PutRemote(changes);
        if (applied.Count > 0)
            _host.Notify(PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged, player, applied);
    }

    /// <summary>The game is told of its own properties only, not of whether the room is open.</summary>
    private void NotifyRoomChange(Hashtable applied)
    {
        foreach (var mark in applied.Keys.Where(key => key is byte).ToArray())
            applied.Remove(mark);
        if (applied.Count > 0)
            _host.Notify(PhotonNetworkingMessage.OnCustomRoomPropertiesChanged, applied);
    }

    private void Raise(byte code, object? content, int sender)
    {
        if (!_host.Event(code, content, sender) && _unknownEvents.Add(code))
            EngineLog.Warning($"Nobody listens for the event {code} from player {sender}.");
    }

    private void CreateFor(ref ByteReader from, PhotonMessageInfo info)
    {
        info.viewId = from.Packed();
        var name = from.Text() ?? "";
        var creation = new ObjectCreation(name, from.Vector(), from.Turn(), from.Byte(), ReadData(ref from), OwnerOf(info.viewId), info);
        if (!from.Failed)
            Create(creation);
    }

    private object?[]? ReadData(ref ByteReader from) => from.Bool() ? ValueCodec.ReadList(ref from, this) : null;

    private PhotonPlayer? OwnerOf(int viewId) => ViewIds.OwnerOf(viewId) == 0 ? null : PlayerOf(ViewIds.OwnerOf(viewId));

    private bool Create(in ObjectCreation creation)
    {
        _views[creation.ViewId] = creation.Name;
        if (_host.Create(creation))
            return true;
        _views.Remove(creation.ViewId);
        return false;
    }

    private void Remove(int viewId)
    {
        if (!_views.Remove(viewId))
            return;
        _streams.Forget(viewId);
        _host.Destroy(viewId);
    }

    private void Call(ref ByteReader from, PhotonMessageInfo info)
    {
        info.viewId = from.Packed();
        from.Bool();
        var method = from.Text() ?? "";
        var arguments = ValueCodec.ReadList(ref from, this);
        // Its object may be gone by now, which is nobody's fault.
        if (!from.Failed && _views.ContainsKey(info.viewId))
            _host.Call(info.viewId, method, arguments, info);
    }

    private void Leave(PhotonPlayer player)
    {
        _players.Remove(player.actorID);
        _formerPlayers[player.actorID] = player;
        PlayerList = [.. _players.Values];
        _host.Notify(PhotonNetworkingMessage.OnPlayerDisconnected, player);
        foreach (var viewId in _views.Keys.Where(id => ViewIds.OwnerOf(id) == player.actorID).ToArray())
            Remove(viewId);
    }

    private void Apply(StreamEntry entry, byte[] content)
    {
        if (entry.Key.IsEvent)
        {
            var reader = new ByteReader(content);
            var value = ValueCodec.Read(ref reader, this);
            if (!reader.Failed)
                Raise((byte)entry.Key.Code, value, entry.Sender);
        }
        else if (_views.ContainsKey(entry.Key.ViewId))
            _host.Read(
                entry.Key.ViewId,
                new PhotonStream(content, this),
                new()
                {
                    sender = PlayerOf(entry.Sender),
                    timestamp = Protocol.ToRoomTime(entry.Time),
                    viewId = entry.Key.ViewId,
                }
            );
    }

    // ---- what goes out ----

    public void Write(PhotonPlayer player, Hashtable changes)
    {
        var size = ValueCodec.SizeOf(player.CustomProperties, changes);
        if (size > Protocol.MaxPlayerTable)
            throw new ArgumentException($"The table of {player} would take {size} bytes; at most {Protocol.MaxPlayerTable} are allowed.");
        Send(
            ItemKind.PlayerProperties,
            Protocol.MaxPlayerTable,
            $"The change of {player}",
            to =>
            {
                to.Packed(player.actorID);
                ValueCodec.WriteTable(to, changes);
            }
        );
        player.Shared.PutOwn(changes);
        _host.Notify(PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged, player, new Hashtable(changes));
    }

    public void Write(Room room, Hashtable changes)
    {
        var size = ValueCodec.SizeOf(room.CustomProperties, changes);
        if (size > Protocol.MaxRoomTable)
            throw new ArgumentException($"The room's table would take {size} bytes; at most {Protocol.MaxRoomTable} are allowed.");
        Send(ItemKind.RoomProperties, Protocol.MaxMessage, "The change of the room", to => ValueCodec.WriteTable(to, changes));
        room.Shared.PutOwn(changes);
        NotifyRoomChange(new Hashtable(changes));
    }

    public int Instantiate(string name, Vector3 position, Quaternion rotation, byte group, object?[]? data, bool ofScene)
    {
        if (ofScene && !IsMaster)
            throw new InvalidOperationException($"Only the master client creates objects of the scene, and {name} is one.");
        var viewId = _viewIds.Next(ofScene ? 0 : Local.actorID, _views.ContainsKey);
        // Written first: what cannot be sent must not exist here either.
        Send(
            ItemKind.Create,
            Protocol.MaxCall,
            $"The creation of {name}",
            to =>
            {
                to.Packed(viewId);
                to.Text(name);
                to.Vector(position);
                to.Turn(rotation);
                to.Byte(group);
                to.Bool(data != null);
                if (data != null)
                    ValueCodec.WriteList(to, data, $"Creation data of {name}");
            }
        );
        var info = new PhotonMessageInfo
        {
            sender = Local,
            timestamp = _client.time,
            viewId = viewId,
        };
        var plain = (object?[]?)RoomValue.WithoutEnums(data);
        if (Create(new ObjectCreation(name, position, rotation, group, plain, ofScene ? null : Local, info)))
            return viewId;
        Send(ItemKind.Destroy, Protocol.MaxCall, name, to => to.Packed(viewId));
        return 0;
    }

    public void Destroy(int viewId)
    {
        if (!IsMine(viewId))
            throw new InvalidOperationException($"View {viewId} is not this client's to destroy.");
        Send(ItemKind.Destroy, Protocol.MaxCall, "", to => to.Packed(viewId));
        Remove(viewId);
    }

    public void SendCall(int viewId, string methodName, bool isKept, object?[] arguments)
    {
        if (!_views.ContainsKey(viewId))
            return;
        Send(
            ItemKind.Call,
            Protocol.MaxCall,
            $"The call {methodName}",
            to =>
            {
                to.Packed(viewId);
                to.Bool(isKept);
                to.Text(methodName);
                ValueCodec.WriteList(to, arguments, $"An argument of {methodName}");
            }
        );
    }

    public void RaiseEvent(byte code, object? content, bool reliable, RaiseEventOptions? options)
    {
        var receivers = options?.Receivers ?? ReceiverGroup.Others;
        var targets = options?.TargetPlayers;
        // The server acts on what is sent to it alone, so that must arrive.
        if (!reliable && targets is not { Length: 0 })
        {
            _streamItem.Clear();
            WriteEvent(_streamItem, code, content, receivers, targets);
            _unreliableEvents[code] = new PendingEvent(_streamItem.Written.ToArray());
            return;
        }
        Send(ItemKind.Event, Protocol.MaxCall, $"The event {code}", to => WriteEvent(to, code, content, receivers, targets));
    }

    public bool SetMaster(PhotonPlayer player)
    {
        if (!IsMaster || Find(player.actorID) is null)
            return false;
        Send(ItemKind.Master, Protocol.MaxCall, "", to => to.Packed(player.actorID));
        return true;
    }

    /// <summary>Writes the newest state of everything of this client's, if it is time.</summary>
    public void SendStreams(double now, int perSecond, Action<ReadOnlySpan<byte>> send)
    {
        if (_isClosed || now < _nextStreams || perSecond <= 0)
            return;
        // Counting from the last time keeps the rate whatever the frames do, but a long pause is not made up for.
        _nextStreams = Math.Max(_nextStreams + 1.0 / perSecond, now);
        _streamMessage.Clear();
        foreach (var viewId in _views.Keys)
            if (IsMine(viewId))
            {
                _streamItem.Clear();
                if (_host.Write(viewId, new PhotonStream(_streamItem)))
                    AddStream(viewId, _streamItem.Written, send);
            }
        foreach (var (_, pending) in _unreliableEvents)
            AddStream(0, pending.Content, send);
        _unreliableEvents.Clear();
        if (_streamMessage.Length > 0)
            send(_streamMessage.Written);
    }

    private void AddStream(int viewId, ReadOnlySpan<byte> content, Action<ReadOnlySpan<byte>> send)
    {
        if (_streamMessage.Length > 0 && _streamMessage.Length + content.Length + 10 > Protocol.MaxUnreliable)
        {
            send(_streamMessage.Written);
            _streamMessage.Clear();
        }
        if (_streamMessage.Length == 0)
        {
            _streamMessage.Byte((byte)ToServer.Streams);
            _streamMessage.Packed(_outbox.Count);
            _streamMessage.Packed(_client.NextStreamOrder());
        }
        _streamMessage.Packed(viewId);
        _streamMessage.Block(content);
    }

    private static void WriteEvent(ByteWriter to, byte code, object? content, ReceiverGroup receivers, int[]? targets)
    {
        to.Byte((byte)receivers);
        to.Bool(targets != null);
        if (targets != null)
            to.Array(targets);
        to.Byte(code);
        ValueCodec.Write(to, content, $"The content of event {code}");
    }

    private void Send(ItemKind kind, int limit, string what, Action<ByteWriter> write)
    {
        if (_isClosed)
            return;
        _outbox.Add(kind, limit, what, write);
        if (_outbox.WouldOverflow)
            _client.SendOutgoingCommands();
    }

    private sealed class ItemMessage(byte[] bytes, bool isReplay)
    {
        public readonly byte[] Bytes = bytes;
        public readonly bool IsReplay = isReplay;
        public int Next;

        public bool IsDone => Next >= Bytes.Length;
    }

    private readonly record struct PendingEvent(byte[] Content);
}
