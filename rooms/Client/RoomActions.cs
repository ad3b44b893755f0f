/*
 * Turns what the game does in a room into bytes for the server. Reliable actions go through Send
 * into the outbox; property changes, creations and destructions are then also carried out on this
 * client through the session and the host. Unreliable events and the states of views go round the
 * outbox and leave in the messages of SendStreams. Sending comes before the local effect, because
 * Outbox.Add throws on content that is too large or cannot be written, and then nothing may have
 * changed here.
 */
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Client;

/// <summary>The actions of this client in its room. They take effect here at once and are also sent to the others.</summary>
internal sealed class RoomActions(RoomSession session, RoomClient client, GuardedHost host, ViewIds viewIds, Outbox outbox)
{
    private const double TakeBackInterval = 0.1;
    private const int MostTakenBack = 1000;

    private readonly List<int> _refusedCalls = [];
    private double _nextTakeBack;
    /// <summary>
    /// The last content per event code since SendStreams ran; a newer event with the same code
    /// replaces the waiting one.
    /// </summary>
    private readonly Dictionary<byte, byte[]> _unreliableEvents = [];
    private readonly ByteWriter _streamMessage = new(1500);
    private readonly ByteWriter _streamItem = new();
    private double _nextStreams;
    private Receipt _sentReceipt;

    public void Write(PhotonPlayer player, Hashtable changes)
    {
        // Measures the whole table with the change in it, since small changes can add up to more
        // than the limit. Throws before anything is sent or stored.
        var size = ValueCodec.SizeOf(player.CustomProperties, changes);
        if (size > Protocol.MaxPlayerTable)
            throw new ArgumentException($"The table of {player} would take {size} bytes; at most {Protocol.MaxPlayerTable} are allowed.");
        Send(ItemKind.PlayerProperties, Protocol.MaxPlayerTable, $"The change of {player}", to => to.Table(player.actorID, changes));
        // When this change comes back from the server as this client's own, the session only
        // confirms it and does not notify again.
        player.Shared.PutOwn(changes);
        host.Notify(PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged, player, new Hashtable(changes));
    }

    public void Write(Room room, Hashtable changes)
    {
        var size = ValueCodec.SizeOf(room.CustomProperties, changes);
        if (size > Protocol.MaxRoomTable)
            throw new ArgumentException($"The room's table would take {size} bytes; at most {Protocol.MaxRoomTable} are allowed.");
        Send(ItemKind.RoomProperties, Protocol.MaxMessage, "The change of the room", to => ValueCodec.WriteTable(to, changes));
        room.Shared.PutOwn(changes);
        // NotifyRoomChange removes entries from the table that it gets, so it needs a copy.
        session.NotifyRoomChange(new Hashtable(changes));
    }

    /// <summary>
    /// Returns the new view id, or 0 if the host refused the object or failed to create it.
    /// </summary>
    public int Instantiate(string name, Vector3 position, Quaternion rotation, byte group, object?[]? data, bool ofScene)
    {
        if (ofScene && !session.IsMaster)
            throw new InvalidOperationException($"Only the master client creates objects of the scene, and {name} is one.");
        // Objects of the scene are numbered under owner 0, others under this player's number,
        // which is how the session later tells whose they are.
        var viewId = viewIds.Next(ofScene ? 0 : session.Local.actorID, session.Has);
        // Written first, because something that cannot be sent must not exist on this client either.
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
            sender = session.Local,
            timestamp = client.time,
            viewId = viewId,
        };
        var plain = (object?[]?)RoomValue.WithoutEnums(data);
        if (session.Create(new ObjectCreation(name, position, rotation, group, plain, ofScene ? null : session.Local, info)))
            return viewId;
        // The creation is in the outbox already, so the others must be told to drop the object.
        // Destroy would throw here, because session.Create has forgotten the id again.
        Send(ItemKind.Destroy, Protocol.MaxCall, name, to => to.Packed(viewId));
        return 0;
    }

    public void Destroy(int viewId)
    {
        if (!session.IsMine(viewId))
            throw new InvalidOperationException($"View {viewId} is not this client's to destroy.");
        // The session skips this client's own Destroy items when they come back, so the object has
        // to be removed here.
        Send(ItemKind.Destroy, Protocol.MaxCall, "", to => to.Packed(viewId));
        session.Remove(viewId);
    }

    /// <summary>
    /// Only sends; the method is not run here. A call to a view that is gone is dropped silently.
    /// The fields have the order in which RoomSession.Call reads them.
    /// </summary>
    public void SendCall(int viewId, string methodName, bool isKept, object?[] arguments)
    {
        if (!session.Has(viewId))
            return;
        Send(
            ItemKind.Call,
            Protocol.MaxCall,
            $"The call {methodName}",
            to =>
            {
                to.Packed(viewId);
                to.Bool(isKept);
                to.Double(client.heardAt);
                to.Text(methodName);
                ValueCodec.WriteList(to, arguments, $"An argument of {methodName}");
            }
        );
    }

    /// <summary>Asks the server to forget a call that did not count.</summary>
    public void TakeBack(int number) => _refusedCalls.Add(number);

    /// <summary>
    /// Sends these requests a few times a second. Otherwise a player who sends many invalid calls could make this client exceed the server's
    /// limit.
    /// </summary>
    public void SendTakenBack(double now)
    {
        if (_refusedCalls.Count == 0 || now < _nextTakeBack)
            return;
        _nextTakeBack = now + TakeBackInterval;
        // With 2500 waiting numbers, three requests take 1000, 1000 and 500, each at least
        // TakeBackInterval after the one before.
        int[] numbers = [.. _refusedCalls.Take(MostTakenBack)];
        _refusedCalls.RemoveRange(0, numbers.Length);
        Send(ItemKind.TakeBack, Protocol.MaxCall, "", to => to.Array(numbers));
    }

    public void RaiseEvent(byte code, object? content, bool reliable, RaiseEventOptions? options)
    {
        var receivers = options?.Receivers ?? ReceiverGroup.Others;
        var targets = options?.TargetPlayers;
        // Messages to the server alone must arrive.
        if (!reliable && targets is not { Length: 0 })
        {
            _streamItem.Clear();
            WriteEvent(_streamItem, code, content, receivers, targets);
            _unreliableEvents[code] = _streamItem.Written.ToArray();
            return;
        }
        Send(ItemKind.Event, Protocol.MaxCall, $"The event {code}", to => WriteEvent(to, code, content, receivers, targets));
    }

    /// <summary>
    /// True means only that the request was made. The master changes when a Master item reaches the
    /// session.
    /// </summary>
    public bool SetMaster(PhotonPlayer player)
    {
        if (!session.IsMaster || session.Find(player.actorID) is null)
            return false;
        Send(ItemKind.Master, Protocol.MaxCall, "", to => to.Packed(player.actorID));
        return true;
    }

    /// <summary>Writes the latest state of this client's views and what has arrived from the others, if it is time.</summary>
    public void SendStreams(double now, int perSecond, Action<ReadOnlySpan<byte>> send)
    {
        if (session.IsClosed || now < _nextStreams || perSecond <= 0)
            return;
        // Counts from the last time, so that the rate does not depend on the frame rate. Long pauses are not made up for.
        _nextStreams = Math.Max(_nextStreams + 1.0 / perSecond, now);
        _streamMessage.Clear();
        foreach (var viewId in session.OwnViews)
        {
            _streamItem.Clear();
            // Skips views that write nothing.
            if (host.Write(viewId, new PhotonStream(_streamItem)) && _streamItem.Length > 0)
                AddStream(viewId, _streamItem.Written, send);
        }
        foreach (var content in _unreliableEvents.Values)
            AddStream(0, content, send);
        _unreliableEvents.Clear();
        // Spectators have nothing else to send.
        if (_streamMessage.Length == 0 && session.Receipt != _sentReceipt)
            BeginStreams();
        if (_streamMessage.Length > 0)
            send(_streamMessage.Written);
    }

    /// <summary>
    /// Sends what has been collected if the content would take it past the limit, and begins a new
    /// message. The callback must be done with the bytes when it returns, because the writer is
    /// reused.
    /// </summary>
    private void AddStream(int viewId, ReadOnlySpan<byte> content, Action<ReadOnlySpan<byte>> send)
    {
        if (_streamMessage.Length > 0 && _streamMessage.Length + content.Length + 10 > Protocol.MaxUnreliable)
        {
            send(_streamMessage.Written);
            _streamMessage.Clear();
        }
        if (_streamMessage.Length == 0)
            BeginStreams();
        _streamMessage.Packed(viewId);
        _streamMessage.Block(content);
    }

    /// <summary>
    /// Each message gets this header, also when one round is split into several. The outbox count
    /// in it keeps a stream from overtaking earlier reliable items.
    /// </summary>
    private void BeginStreams()
    {
        _streamMessage.Byte((byte)ToServer.Streams);
        _streamMessage.Packed(outbox.Count);
        _streamMessage.Packed(client.NextStreamOrder());
        _sentReceipt = session.Receipt;
        _sentReceipt.Write(_streamMessage);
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

    /// <summary>
    /// Exceptions from Outbox.Add reach the caller and stop it before its local change. The size is
    /// tested after the item is in, so the item that passes half of Protocol.MaxMessage leaves with
    /// that message.
    /// </summary>
    private void Send(ItemKind kind, int limit, string what, Action<ByteWriter> write)
    {
        if (session.IsClosed)
            return;
        outbox.Add(kind, limit, what, write);
        if (outbox.WouldOverflow)
            client.SendOutgoingCommands();
    }
}
