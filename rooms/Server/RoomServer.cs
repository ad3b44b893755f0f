/*
 * Drives all rooms and connections from repeated calls of Step. A step sets the time, completes
 * due timers, runs waiting asynchronous work, accepts links, serves each connection and finally
 * steps the rooms. Serve drains a connection's messages into Take, which hands sign-ins and
 * entering to Reception, and items and streams to the RequestHandler of the sender's room.
 * Connections, rooms and timers are shared without locks, so everything that touches them has to
 * run on the stepping thread.
 */
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>
/// The room service. It has no thread and no clock of its own: the host calls <see cref="Step"/> about a hundred times a second, always
/// from the same thread.
/// </summary>
public sealed class RoomServer : IPlayerDirectory
{
    private const double SignInSeconds = 10;

    private readonly TimeProvider _clock;
    private readonly long _startedAt;
    /// <summary>
    /// Current during a step, so awaits that begin there resume through it and not on a pool
    /// thread.
    /// </summary>
    private readonly ServerContext _context = new();
    private readonly List<ILinkListener> _listeners = [];
    private readonly List<Connection> _connections = [];
    /// <summary>
    /// Ordered by the value of Now at which each timer is due.
    /// </summary>
    private readonly PriorityQueue<TaskCompletionSource, double> _timers = new();
    private readonly ByteWriter _answer = new();
    private readonly Reception _reception;
    /// <summary>
    /// The version is part of the key, so rooms with the same name in two game versions are
    /// separate.
    /// </summary>
    private readonly Dictionary<(string Version, string Name), ServerRoom> _rooms = [];

    public RoomServer(RoomServerOptions options, TimeProvider clock)
    {
        (Options, _clock) = (options, clock);
        _startedAt = clock.GetTimestamp();
        // Reception works on the same list and dictionary, so connections and rooms that it adds
        // or removes show up here at once.
        _reception = new Reception(this, _connections, _rooms);
    }

    public RoomServerOptions Options { get; }
    /// <summary>
    /// Counts everybody who is signed in, whether in a room or not.
    /// </summary>
    public int PlayerCount => _connections.Count(static connection => connection.UserId != null);
    public int RoomCount => _rooms.Count;

    /// <summary>Seconds since the server started. Constant during one step.</summary>
    internal double Now { get; private set; }

    /// <summary>
    /// Wall-clock time, which can be adjusted while the server runs. Durations are measured with
    /// Now.
    /// </summary>
    internal DateTimeOffset Date => _clock.GetUtcNow();

    internal IEnumerable<ServerRoom> Rooms => _rooms.Values;

    PhotonPlayer? IPlayerDirectory.PlayerOf(int number) => null;

    /// <summary>
    /// The list has no lock and Step enumerates it, so listeners are best added before the stepping
    /// begins, as RoomServerThread does.
    /// </summary>
    public void Listen(ILinkListener listener) => _listeners.Add(listener);

    public void Step()
    {
        // The host's own context is put back at the end, even if the step throws.
        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(_context);
        try
        {
            Now = _clock.GetElapsedTime(_startedAt).TotalSeconds;
            while (_timers.TryPeek(out var timer, out var due) && due <= Now)
            {
                // Removed before it completes, because SetResult can run the waiting code at once,
                // and that code may add timers through Delay.
                _timers.Dequeue();
                timer.SetResult();
            }
            _context.Run();
            foreach (var listener in _listeners)
                while (listener.Accept(out var link))
                    _connections.Add(new Connection(link) { OpenedAt = Now });
            // Runs backwards so that RemoveAt does not shift connections that are still to be
            // served. Links accepted just now are served in the same step.
            for (var i = _connections.Count - 1; i >= 0; i--)
                if (!Serve(_connections[i]))
                    _connections.RemoveAt(i);
            // Rooms come last, so they already see everything that arrived in this step.
            StepRooms();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    /// <summary>Closes all connections. Clients may connect to another server afterwards.</summary>
    public void Close()
    {
        foreach (var connection in _connections)
            connection.Link.Close(DisconnectCause.ServerLogic);
        foreach (var listener in _listeners)
            listener.Close();
        foreach (var room in _rooms.Values)
            room.Close();
        _connections.Clear();
        _rooms.Clear();
    }

    /// <summary>Resets the owner of a view to their last valid position, as if they had moved too fast.</summary>
    public void Rollback(int viewId)
    {
        // The caller names no room, so the id goes to every room that has match rules.
        foreach (var room in _rooms.Values)
            room.Rules?.ForceRollback(viewId);
    }

    /// <summary>Runs asynchronous work and logs its exceptions.</summary>
    internal async void Run(Func<Task> work)
    {
        // Nobody can await an async void method. An exception that left it would be raised on the
        // synchronization context instead of reaching the caller, so it has to end here.
        try
        {
            await work();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, "room server");
        }
    }

    /// <summary>Waits for an answer on the server's own clock. Returns the default value after a timeout.</summary>
    internal async Task<T?> WithinSeconds<T>(double seconds, Task<T> answer)
    {
        // Awaiting the finished answer again unwraps its result or throws its exception. A timeout
        // does not cancel the answer, whose late result is ignored.
        return await Task.WhenAny(answer, Delay(seconds)) == answer ? await answer : default;
    }

    /// <summary>
    /// A delay of 10 requested when Now is 3 completes in the first step whose Now is at least 13,
    /// so it can be late by about a step.
    /// </summary>
    internal Task Delay(double seconds)
    {
        var timer = new TaskCompletionSource();
        _timers.Enqueue(timer, Now + seconds);
        return timer.Task;
    }

    private void StepRooms()
    {
        List<ServerRoom>? closed = null;
        foreach (var room in _rooms.Values)
        {
            // Caught for each room, so that a failure in one does not keep the others from
            // stepping. The failing room is stepped again next time.
            try
            {
                room.Step();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure, $"room {room.Name}");
            }
            if (room.IsClosedForGood)
                (closed ??= []).Add(room);
        }
        if (closed == null)
            return;
        foreach (var room in closed)
        {
            // Removal waits until the loop is over, so the dictionary stays unchanged while rooms
            // are being stepped.
            _rooms.Remove((room.GameVersion, room.Name));
            room.Close();
        }
    }

    /// <summary>Returns false if the connection has ended.</summary>
    private bool Serve(Connection from)
    {
        while (from.Link.Receive(out var message))
        {
            if (!from.MayTakeMessage(Now) || message.Bytes.Length > Protocol.MaxMessage + 16)
            {
                Cut(from, "sends too much");
                break;
            }
            // ForgivesUnreadable is only asked after a message has failed, so readable messages
            // don't touch that allowance.
            if (!Take(from, message.Bytes.Span) && !from.ForgivesUnreadable(Now))
                Cut(from, "sends what cannot be read");
            // Take can cut the client and still return true, so the state is checked before the
            // next waiting message is read.
            if (from.Link.State == LinkState.Closed)
                break;
        }
        // A link opened at 5 without a sign-in is closed in the first step after 15. The limit
        // does not apply while a request of the client is being answered.
        if (from.UserId == null && !from.IsAsking && Now - from.OpenedAt > SignInSeconds)
            from.Link.Close(DisconnectCause.ServerTimeout);
        if (from.Link.State != LinkState.Closed)
            return true;
        // A lost connection is treated like leaving as inactive: the member is dropped, not
        // removed.
        if (from.Member is { } member)
            from.Room!.Drop(member);
        // Code that still holds this connection now sees it as not signed in.
        from.UserId = null;
        return false;
    }

    /// <summary>
    /// The connection stays in the list until Serve finds its link closed. Without a member there
    /// is no visit to mark, and only the link is closed.
    /// </summary>
    private static void Cut(Connection connection, string why)
    {
        EngineLog.Warning($"The client of {connection.UserId ?? "nobody yet"} {why} and is cut.");
        connection.Member?.Visit.IsOver = true;
        connection.Link.Close(DisconnectCause.ServerLogic);
    }

    /// <summary>Returns false if the message is invalid.</summary>
    private bool Take(Connection from, ReadOnlySpan<byte> message)
    {
        var reader = new ByteReader(message);
        var kind = (ToServer)reader.Byte();
        if (kind == ToServer.SignIn)
            return _reception.SignIn(from, ref reader);
        // Anything but a sign-in from an unknown user counts as unreadable.
        if (from.UserId == null)
            return false;
        switch (kind)
        {
            case ToServer.Clock:
                var (askedAt, itemsSent) = (reader.Double(), reader.Packed());
                if (reader.Failed)
                    break;
                // Only the first count of a visit is stored, and later clock messages leave it as
                // it is.
                from.Member?.Visit.ItemsSent ??= itemsSent;
                AnswerTime(from, askedAt);
                break;
            case ToServer.JoinLobby:
                from.Send(ToClient.JoinedLobby, _ => { });
                break;
            case ToServer.Enter:
                // Entering draws on the same allowance as items, with the length of the whole
                // message.
                if (!from.MayTakeItem(message.Length, Now))
                {
                    Cut(from, "enters too much");
                    return true;
                }
                var request = EnterRequest.Read(ref reader, this);
                // A request from somebody who is in a room or still waiting for an answer is
                // ignored, not counted as unreadable.
                if (!reader.Failed && from.Room == null && !from.IsAsking)
                    _reception.BeginEntering(from, request);
                break;
            case ToServer.Leave:
                var becomesInactive = reader.Bool();
                if (!reader.Failed)
                    Leave(from, becomesInactive);
                break;
            case ToServer.Items:
                return TakeItems(from, ref reader);
            case ToServer.Streams:
                return TakeStreams(from, ref reader);
            default:
                return false;
        }
        return !reader.Failed;
    }

    private void AnswerTime(Connection to, double askedAt)
    {
        _answer.Clear();
        _answer.Byte((byte)ToClient.Clock);
        WriteTime(_answer, askedAt);
        // The progress is only appended for members, so the answer is shorter outside a room.
        if (to.Member is { } member)
            new Progress(member.Visit.JoinedAfter, member.Visit.ItemsTaken, to.Room!.Order.Last).Write(_answer);
        to.Link.Send(_answer.Written, reliable: false);
    }

    internal void WriteTime(ByteWriter to, double askedAt)
    {
        // The asker's time goes back unchanged, so a client that asked at 40.00 and hears back at
        // 40.08 knows that the round trip took 0.08 seconds.
        to.Double(askedAt);
        to.Double(Now);
        to.Packed(PlayerCount);
    }

    private static void Leave(Connection from, bool becomesInactive)
    {
        if (from.Member is { } member)
        {
            var room = from.Room!;
            if (becomesInactive)
                room.Drop(member);
            else
                room.Remove(member);
        }
        // Also confirmed to a client that was in no room.
        from.Send(ToClient.Left, _ => { });
    }

    private bool TakeItems(Connection from, ref ByteReader reader)
    {
        // Ignores messages that arrive after the player has left the room.
        if (from.Room is not { } room || from.Member is not { } member)
            return true;
        while (!reader.AtEnd)
        {
            var kind = (ItemKind)reader.Byte();
            var content = reader.Block();
            if (reader.Failed)
                return false;
            // Charged before the item is handled, so refused items use up the allowance too. After
            // a cut the result is true, because the content was not unreadable.
            if (!from.MayTakeItem(content.Length, Now))
            {
                Cut(from, "writes too much");
                return true;
            }
            // Counted before Take, so refused items are included. AnswerTime reports this number
            // back to the client.
            member.Visit.ItemsTaken++;
            if (!room.Requests.Take(member, kind, content))
                return false;
            // The match rules may have removed the player because of this message.
            if (from.Member != member)
                return true;
        }
        return true;
    }

    private bool TakeStreams(Connection from, ref ByteReader reader)
    {
        if (from.Room is not { } room || from.Member == null)
            return true;
        // Charges everything left in the message at once, before any entry is read.
        if (!from.MayTakeStreams(reader.Left, Now))
        {
            Cut(from, "streams too much");
            return true;
        }
        // The message has "after" before "order", while TakeStream expects them the other way
        // round.
        var (after, order, receipt) = (reader.Packed(), reader.Packed(), Receipt.Read(ref reader));
        if (reader.Failed)
            return false;
        from.Receipt = receipt;
        while (!reader.AtEnd)
        {
            var viewId = reader.Packed();
            var content = reader.Block();
            // A failure ends the message here, but entries before it have already been relayed.
            if (reader.Failed || content.Length > Protocol.MaxStreamEntry || !room.Requests.TakeStream(from, order, after, viewId, content))
                return false;
        }
        return !reader.Failed;
    }
}
