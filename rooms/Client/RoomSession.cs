/*
 * Holds the state of one room and brings it forward with what the server sends. The constructor
 * reads the answer to the join request; after that, Put and PutStreams store what arrives, and
 * Work applies it, first the items in their order, then the streams. ApplyNext decodes an item,
 * and Apply changes players, tables or views and tells the game through the host. This client's
 * own property changes, creations and destructions come back too, but are only confirmed or
 * skipped, since RoomActions has carried them out already. Handlers can pause the queue or close
 * the session midway, so Work tests both again at each step.
 */
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>The client's time in one room: its players, properties and objects, and the queue of messages in the room's order.</summary>
internal sealed class RoomSession : IPlayerDirectory
{
    private readonly RoomClient _client;
    private readonly GuardedHost _host;
    private readonly double _startedAt;

    private readonly SortedDictionary<int, PhotonPlayer> _players = [];
    /// <summary>
    /// Kept so that items and streams from someone who has left still get a sender; PlayerOf looks
    /// here after the present players.
    /// </summary>
    private readonly Dictionary<int, PhotonPlayer> _formerPlayers = [];

    /// <summary>All objects by view id. The value says whether this client has created the object.</summary>
    private readonly Dictionary<int, bool> _views = [];
    private readonly Queue<ItemMessage> _queue = [];
    private readonly StreamInbox _streams = new();
    private readonly HashSet<byte> _unknownEvents = [];

    private int _master;
    /// <summary>
    /// Starts at JoinedAfter and is moved only by items that are not replayed.
    /// </summary>
    private int _applied;

    private int _mustKnow;

    /// <summary>The client is leaving. Later messages are ignored.</summary>
    public bool IsClosed { get; private set; }

    public Room Room { get; }

    /// <summary>The room's last number when this client joined.</summary>
    public int JoinedAfter { get; }

    /// <summary>Sends the client's own actions.</summary>
    public RoomActions Actions { get; }
    public PhotonPlayer Local { get; }
    public PhotonPlayer[] PlayerList { get; private set; }
    public PhotonPlayer? Master => _players.GetValueOrDefault(_master);
    public bool IsMaster => _master == Local.actorID;

    /// <summary>Whether this client has caught up with the room after a silence.</summary>
    public bool IsUpToDate => _applied >= _mustKnow;

    /// <summary>Reads the server's answer to the join request.</summary>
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
        (_client, _host, Local) = (client, host, local);
        Actions = new RoomActions(this, client, host, viewIds, outbox);
        Room = new Room(client, from.Text() ?? "");
        _startedAt = from.Double();
        JoinedAfter = _applied = from.Packed();
        _master = from.Packed();
        var own = from.Packed();
        for (var left = from.Count(3); left > 0 && !from.Failed; left--)
        {
            var number = from.Packed();
            var isInactive = from.Bool();
            var table = ValueCodec.ReadTable(ref from, this);
            // The entry with this client's number goes to the existing local object, so that
            // references to it stay valid. Only that one takes in the properties brought along.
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
        // Read last, because it may refer to players.
        Room.Shared.Put(ValueCodec.ReadTable(ref from, this));
        Room.PlayerCount = _players.Count;
        PlayerList = [.. _players.Values];
        // The reader is passed by reference, so the caller can see that the answer had no entry
        // for this client.
        if (local.actorID != own)
            from.Fail();
    }

    /// <summary>The number of the last item that was applied.</summary>
    public int LastItem => _applied;

    /// <summary>The stream items that have arrived.</summary>
    public Receipt Receipt => _streams.Receipt;

    /// <summary>
    /// Seconds since the room began, counted from Protocol.FirstSecond. With a start at 500, server
    /// time 512.5 gives FirstSecond + 12.5, and 499 gives FirstSecond itself.
    /// </summary>
    public double Time(double serverTime) => Protocol.FirstSecond + Math.Max(0, serverTime - _startedAt);

    public PhotonPlayer? Find(int number) => _players.GetValueOrDefault(number);

    /// <summary>Also finds players who have left.</summary>
    public PhotonPlayer? PlayerOf(int number) => _players.GetValueOrDefault(number) ?? _formerPlayers.GetValueOrDefault(number);

    public bool Has(int viewId) => _views.ContainsKey(viewId);

    /// <summary>
    /// A new array, so that SendStreams can loop over it while the host's handlers create or remove
    /// objects.
    /// </summary>
    public int[] OwnViews => [.. _views.Keys.Where(IsMine)];

    /// <summary>
    /// Objects of the scene have owner 0 and belong to whoever is master, so they change hands with
    /// a Master item although their ids stay the same.
    /// </summary>
    public bool IsMine(int viewId) =>
        _views.ContainsKey(viewId) && (ViewIds.OwnerOf(viewId) == Local.actorID || ViewIds.OwnerOf(viewId) == 0 && IsMaster);

    /// <summary>
    /// Stores a message for Work. The bytes are copied, because the span need not outlive the call.
    /// The player count takes effect at once, ahead of the queued items, and a message may consist
    /// of nothing else.
    /// </summary>
    public void Put(ReadOnlySpan<byte> items)
    {
        if (IsClosed)
            return;
        var reader = new ByteReader(items);
        var isReplay = reader.Bool();
        Room.PlayerCount = reader.Packed();
        if (!reader.AtEnd)
            _queue.Enqueue(new ItemMessage(reader.Rest.ToArray(), isReplay));
    }

    /// <summary>The number of the last item that has arrived, even if it still waits in the queue.</summary>
    public int FindLastReceived()
    {
        // Reads through the waiting messages without applying them. With 40 applied, and 41 to 43
        // and 44 in two messages, the result is 44. Replays are passed over, as they do not move
        // _applied either.
        var last = _applied;
        foreach (var message in _queue.Where(message => !message.IsReplay))
            for (var reader = new ByteReader(message.Bytes); !reader.AtEnd; )
            {
                reader.Byte();
                var content = new ByteReader(reader.Block());
                last = ItemHeader.Read(ref content).Number;
            }
        return last;
    }

    /// <summary>Until this client has applied the item with this number, it may have missed something.</summary>
    public void CatchUpTo(int number) => _mustKnow = number;

    public void PutStreams(ref ByteReader from)
    {
        if (!IsClosed)
            _streams.Put(ref from);
    }

    /// <summary>
    /// Applies received messages while the game has not paused the queue. Returns false if the server has sent invalid data.
    /// </summary>
    public bool Work()
    {
        // Tested again before each item, because a handler may have paused the queue or closed the
        // session. A message that is left half applied stays at the front, and its Next remembers
        // where to go on.
        while (_client.isMessageQueueRunning && !IsClosed && _queue.TryPeek(out var message))
        {
            if (!ApplyNext(message))
                return false;
            // Close empties the queue, and Dequeue would then throw.
            if (message.IsDone && !IsClosed)
                _queue.Dequeue();
        }
        if (_client.isMessageQueueRunning && !IsClosed)
            foreach (var (entry, content) in _streams.Take(_applied))
                if (_client.isMessageQueueRunning && !IsClosed)
                    Apply(entry, content);
        return true;
    }

    public void Close()
    {
        IsClosed = true;
        _queue.Clear();
    }

    /// <summary>Removes all objects of the room, and resets the local player.</summary>
    public void End()
    {
        Close();
        // Players first: they say goodbye to the services of the scene.
        foreach (var viewId in _views.Keys.OrderDescending().ToArray())
            Remove(viewId);
        // Comes after the objects, because their handlers may still ask for the local player's
        // number.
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
        // Moved on before the item takes effect. In a message of 50 bytes with Next at 20, an item
        // of 12 bytes leaves 18, and Next becomes 32.
        message.Next = message.Bytes.Length - reader.Left;
        if (reader.Failed)
            return false;

        var header = ItemHeader.Read(ref content);
        // FindTakenBack looks ahead in the queue once per replay message, so that a call which was
        // taken back afterwards is not run here at all.
        if (message.IsReplay && (message.TakenBack ??= FindTakenBack()).Contains(header.Number))
            return !content.Failed;
        var info = new PhotonMessageInfo
        {
            sender = header.Sender == 0 ? null : PlayerOf(header.Sender),
            timestamp = Protocol.ToRoomTime(header.Time),
            isFromMaster = header.IsFromMaster,
            place = header.Place,
            team = header.Team,
            replayed = message.IsReplay,
        };
        // Set before the item takes effect, so that handlers see its number in LastItem. The old
        // numbers of a replay would turn it back.
        if (!message.IsReplay)
            _applied = header.Number;
        Apply(kind, ref content, header, info);
        return !content.Failed;
    }

    /// <summary>
    /// Finds the calls from before this client joined that turned out not to count. Usually this is known before the level is loaded.
    /// </summary>
    private HashSet<int> FindTakenBack()
    {
        var found = new HashSet<int>();
        foreach (var message in _queue.Where(message => !message.IsReplay))
            for (var reader = new ByteReader(message.Bytes); !reader.AtEnd; )
            {
                var kind = (ItemKind)reader.Byte();
                var content = new ByteReader(reader.Block());
                if (kind != ItemKind.TakeBack)
                    continue;
                ItemHeader.Read(ref content);
                found.Add(content.Packed());
            }
        return found;
    }

    private void Apply(ItemKind kind, ref ByteReader from, ItemHeader header, PhotonMessageInfo info)
    {
        var sender = header.Sender;
        // A replayed item counts as foreign even if this client sent it, because this session has
        // not carried it out.
        var isOwn = sender == Local.actorID && !info.replayed;
        switch (kind)
        {
            // TakeBack needs no work in its turn: it only matters to replays, for which
            // FindTakenBack has read it ahead.
            case ItemKind.None or ItemKind.TakeBack:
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
            case ItemKind.CreationRefused:
                // Another client may have been faster, so that the id now belongs to its object.
                if (from.Packed() is var refused && _views.GetValueOrDefault(refused))
                    Remove(refused);
                break;
            case ItemKind.Destroy:
                // The player's own object has gone already, and a new one may have its id.
                if (!isOwn)
                    Remove(from.Packed());
                break;
            case ItemKind.Call:
                Call(ref from, header.Number, info);
                break;
            case ItemKind.PlayerJoined:
                number = from.Packed();
                var table = ValueCodec.ReadTable(ref from, this);
                if (from.Failed)
                    break;
                var joined = new PhotonPlayer(false, number, table) { Client = _client };
                _players[number] = joined;
                // A new array each time, made before the game is told, so that handlers see the
                // new list and a loop over the old one goes on undisturbed.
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
                // The number is stored even if nobody present has it; Master is null then, and the
                // game hears nothing.
                _master = from.Packed();
                if (Master is { } master)
                    _host.Notify(PhotonNetworkingMessage.OnMasterClientSwitched, master);
                break;
            default:
                // Makes ApplyNext and then Work return false, as damaged bytes do.
                from.Fail();
                break;
        }
    }

    /// <summary>
    /// This client's own change was stored by PutOwn and needs only the confirmation. Any other is
    /// merged into the table, and what the table returns as applied is reported.
    /// </summary>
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

    /// <summary>The game only cares about its own properties, not about whether the room is open.</summary>
    public void NotifyRoomChange(Hashtable applied)
    {
        // Changes the given table itself; the keys are copied to an array because the loop removes
        // some. A table with a byte key and "score" reaches the game with "score" alone, and one
        // with only byte keys is not reported.
        foreach (var mark in applied.Keys.Where(key => key is byte).ToArray())
            applied.Remove(mark);
        if (applied.Count > 0)
            _host.Notify(PhotonNetworkingMessage.OnCustomRoomPropertiesChanged, applied);
    }

    /// <summary>
    /// Warns once per code in a session. A handler that throws counts as a listener, since
    /// GuardedHost returns true then.
    /// </summary>
    private void Raise(byte code, object? content, int sender)
    {
        if (!_host.Event(code, content, sender) && _unknownEvents.Add(code))
            EngineLog.Warning($"Nobody listens for the event {code} from player {sender}.");
    }

    private void CreateFor(ref ByteReader from, PhotonMessageInfo info)
    {
        info.viewId = from.Packed();
        var name = from.Text() ?? "";
        // Arguments are evaluated from left to right, so their order here is the order in which
        // the bytes are read. It matches what Instantiate writes.
        var creation = new ObjectCreation(name, from.Vector(), from.Turn(), from.Byte(), ReadData(ref from), OwnerOf(info.viewId), info);
        if (!from.Failed)
            Create(creation);
    }

    private object?[]? ReadData(ref ByteReader from) => from.Bool() ? ValueCodec.ReadList(ref from, this) : null;

    private PhotonPlayer? OwnerOf(int viewId) => ViewIds.OwnerOf(viewId) == 0 ? null : PlayerOf(ViewIds.OwnerOf(viewId));

    public bool Create(in ObjectCreation creation)
    {
        // Entered before the host creates the object, so that handlers already find the view and
        // its owner. It is taken out again if the host refuses.
        _views[creation.ViewId] = creation.Info.sender == Local;
        if (_host.Create(creation))
            return true;
        _views.Remove(creation.ViewId);
        return false;
    }

    /// <summary>
    /// Does nothing for an unknown id, so a removal may be asked for twice. The entry goes before
    /// the host is told, so a handler that removes the same view again ends here.
    /// </summary>
    public void Remove(int viewId)
    {
        if (!_views.Remove(viewId))
            return;
        _streams.Forget(viewId);
        _host.Destroy(viewId);
    }

    /// <summary>
    /// Reads the fields in the order of SendCall and lets the host judge the call. GuardedHost
    /// returns true after an exception, so only a call that the host itself refuses is taken back,
    /// by its number in the room.
    /// </summary>
    private void Call(ref ByteReader from, int number, PhotonMessageInfo info)
    {
        info.viewId = from.Packed();
        var isKept = from.Bool();
        info.seenAt = from.Double();
        var method = from.Text() ?? "";
        var arguments = ValueCodec.ReadList(ref from, this);
        // It is no error if the object was destroyed meanwhile.
        if (from.Failed || !_views.ContainsKey(info.viewId) || _host.Call(info.viewId, method, arguments, info))
            return;
        // A player who joins later could not judge it, because the reason may be forgotten by then.
        if (isKept && !info.replayed)
            Actions.TakeBack(number);
    }

    /// <summary>
    /// The game hears of the departure while the player's objects still exist, but when PlayerList
    /// no longer has the player. Handlers of the objects can still find their owner through
    /// PlayerOf.
    /// </summary>
    private void Leave(PhotonPlayer player)
    {
        _players.Remove(player.actorID);
        _formerPlayers[player.actorID] = player;
        PlayerList = [.. _players.Values];
        _host.Notify(PhotonNetworkingMessage.OnPlayerDisconnected, player);
        foreach (var viewId in _views.Keys.Where(id => ViewIds.OwnerOf(id) == player.actorID).ToArray())
            Remove(viewId);
    }

    /// <summary>
    /// Streams for views that do not exist here are dropped. So is an event with damaged content,
    /// without ending Work as a damaged item would.
    /// </summary>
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

    private sealed class ItemMessage(byte[] bytes, bool isReplay)
    {
        public readonly byte[] Bytes = bytes;
        public readonly bool IsReplay = isReplay;
        /// <summary>
        /// Index of the first byte that has not been applied. It lasts through a pause in the
        /// middle of the message.
        /// </summary>
        public int Next;

        /// <summary>The numbers of calls that do not count.</summary>
        public HashSet<int>? TakenBack;

        public bool IsDone => Next >= Bytes.Length;
    }
}
