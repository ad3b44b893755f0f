/*
 * Records what a real room client reports, so that tests can check it or compare several clients.
 * A Guest passes itself to the connect function as the client's host; the callbacks first store
 * what came in and then run the optional hooks, so a hook already finds the new entry. Things maps
 * view ids to the objects that exist now, while Notices, Calls, Events and Order keep the history.
 * State turns the room, its players and the objects into one text, and two clients agree when
 * their texts are equal.
 */
using Korvanth.Rooms;

namespace Rooms.Tests;

internal sealed record Notice(PhotonNetworkingMessage Code, object?[] Parameters);

internal sealed record Received(int ViewId, string Method, object?[] Arguments, PhotonMessageInfo Info);

internal sealed class Thing(ObjectCreation creation)
{
    public ObjectCreation Creation { get; } = creation;
    /// <summary>
    /// Gets one entry per Read callback, so its count tells how many updates of this object have
    /// reached the client.
    /// </summary>
    public List<object?[]> Streamed { get; } = [];

    /// <summary>Changed by remote calls. It must be the same on all clients, no matter when they joined.</summary>
    public List<int> Marks { get; } = [];
}

/// <summary>A player in a test: a real client with a game that only records what happens.</summary>
internal sealed class Guest : IRoomHost
{
    /// <summary>The name of a call that never counts.</summary>
    public const string Refused = "Refused";

    public RoomClient Client { get; }
    public List<Notice> Notices { get; } = [];
    public List<Received> Calls { get; } = [];
    public List<(byte Code, object? Content, int Sender)> Events { get; } = [];
    public Dictionary<int, Thing> Things { get; } = [];

    /// <summary>
    /// The events of the room in the order in which they reached this client. The client's own immediate actions are not included.
    /// </summary>
    public List<string> Order { get; } = [];

    public Action<PhotonNetworkingMessage>? OnNotice { get; set; }
    public Action<ObjectCreation>? OnCreated { get; set; }
    public Action<int>? OnDestroyed { get; set; }
    public Action<Received>? OnCall { get; set; }
    public Func<int, object?[]?> Stream { get; set; } = _ => null;

    public Guest(RoomTestBed bed, string name)
        : this(bed.Add, name) { }

    /// <summary>
    /// Client is still null while connect runs, so hooks that need it must wait until the
    /// constructor is done. Clearing Notices last makes index 0 the first notice after
    /// construction, which tests rely on.
    /// </summary>
    public Guest(Func<IRoomHost, RoomClient> connect, string name)
    {
        Client = connect(this);
        Client.authentication.UserId = name;
        Client.playerName = name;
        Notices.Clear();
    }

    public int Number => Client.player.actorID;

    public IEnumerable<PhotonNetworkingMessage> Codes => Notices.Select(notice => notice.Code);

    public bool Saw(PhotonNetworkingMessage code) => Notices.Exists(notice => notice.Code == code);

    public int Count(PhotonNetworkingMessage code) => Notices.Count(notice => notice.Code == code);

    /// <summary>The client's state as a text, for comparing two clients.</summary>
    public string State() =>
        string.Join(
            '\n',
            [
                $"room {Client.room} open {Client.room!.IsOpen} {Sorted(Client.room.CustomProperties)}",
                $"master {Client.masterClient?.actorID}",
                .. Client.playerList.Select(player => $"player {player} {Sorted(player.CustomProperties)}"),
                .. Things
                    .OrderBy(thing => thing.Key)
                    .Select(thing =>
                        $"thing {thing.Key} {thing.Value.Creation.Name} of {thing.Value.Creation.Owner?.actorID}: {string.Join(' ', thing.Value.Marks)}"
                    ),
            ]
        );

    /// <summary>
    /// Sorts the entries by their text, because two tables with equal content may list their
    /// entries in different orders.
    /// </summary>
    private static string Sorted(Hashtable table) =>
        string.Join(", ", table.Select(entry => $"{entry.Key}={Text(entry.Value)}").Order(StringComparer.Ordinal));

    private static string Text(object? value) => value is Hashtable table ? $"[{Sorted(table)}]" : $"{value}";

    void IRoomHost.Notify(PhotonNetworkingMessage code, object?[]? parameters)
    {
        // Null parameters become an empty array, so tests can look at Parameters without a null
        // check.
        Notices.Add(new Notice(code, parameters ?? []));
        OnNotice?.Invoke(code);
    }

    bool IRoomHost.Event(byte code, object? content, int senderId)
    {
        Events.Add((code, content, senderId));
        Order.Add($"event {code} {content} from {senderId}");
        return true;
    }

    bool IRoomHost.Create(in ObjectCreation creation)
    {
        // Refuses this name before storing anything: no Thing appears and OnCreated does not run.
        if (creation.Name == "Unknown")
            return false;
        Things[creation.ViewId] = new Thing(creation);
        OnCreated?.Invoke(creation);
        return true;
    }

    void IRoomHost.Destroy(int viewId)
    {
        Things.Remove(viewId);
        OnDestroyed?.Invoke(viewId);
    }

    bool IRoomHost.Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info)
    {
        var call = new Received(viewId, methodName, arguments, info);
        Calls.Add(call);
        // The view must be in Things here; a mark for an unknown view throws instead of being
        // lost.
        if (methodName == "Mark")
            Things[viewId].Marks.Add((int)arguments[0]!);
        Order.Add($"{methodName}({string.Join(", ", arguments)}) on {viewId} from {info.sender?.actorID} at {info.timestamp:0.000}");
        OnCall?.Invoke(call);
        // The call is recorded before this answer, so a refused call still shows up in Calls and
        // Order.
        return methodName != Refused;
    }

    bool IRoomHost.Write(int viewId, PhotonStream stream)
    {
        if (Stream(viewId) is not { } values)
            return false;
        foreach (var value in values)
            stream.Write(value);
        return true;
    }

    /// <summary>
    /// Reads two values per update however many were written. Of an update with an epoch, a
    /// sequence number, a time and a state, Streamed gets the first two.
    /// </summary>
    void IRoomHost.Read(int viewId, PhotonStream stream, PhotonMessageInfo info) =>
        Things[viewId].Streamed.Add([stream.Read(), stream.Read()]);
}
