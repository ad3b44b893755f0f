using Korvanth.Rooms.Client;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>A room on the server with its players, its properties and its master client.</summary>
internal sealed class ServerRoom : IPlayerDirectory
{
    // A player who joins gets all of it, and must not be taken for one who reads too slowly.
    private const int MaxKeptBytes = 6 << 20;
    private const int MaxFormerPlayers = 100;

    /// <summary>The limit for one user's buffered calls in bytes.</summary>
    public const int KeptShare = 512 << 10;

    private readonly RoomServer _server;
    private readonly List<(int Number, Hashtable Record)> _formerPlayers = [];
    private readonly StreamRelay _streams;
    private int _lastNumber;
    private double? _emptySince;

    public string Name { get; }
    public string GameVersion { get; }
    public TypedLobby Lobby { get; }
    public RoomOptions Options { get; }
    public double CreatedAt { get; }

    /// <summary>For how many seconds nobody was here.</summary>
    public double EmptySeconds { get; private set; }

    /// <summary>The user who has created the room.</summary>
    public string Creator { get; init; } = "";

    /// <summary>The game's properties under text keys, the room's own ones under byte keys.</summary>
    public Hashtable Table { get; } = [];

    /// <summary>Sorted by id, because ids only increase.</summary>
    public List<Member> Members { get; } = [];

    /// <summary>The names of all networked objects by view id.</summary>
    public Dictionary<int, string> Views { get; } = [];
    public RoomOrder Order { get; }

    /// <summary>Handles the clients' requests.</summary>
    public RequestHandler Requests { get; }
    public int Master { get; private set; }
    public MatchRules? Rules { get; }
    public bool IsClosedForGood { get; private set; }

    /// <summary>Milliseconds since the room was created.</summary>
    public uint Time => (uint)((_server.Now - CreatedAt) * 1000);

    /// <summary>Seconds on the server's clock.</summary>
    public double Now => _server.Now;

    /// <summary>Seconds as clients see them.</summary>
    public double ClientTime => Protocol.ToRoomTime(Time);

    public ServerRoom(RoomServer server, string name, string gameVersion, EnterRequest request)
    {
        (_server, Name, GameVersion, Lobby, Options) = (server, name, gameVersion, request.Lobby, request.Options);
        CreatedAt = server.Now;
        Order = new RoomOrder(this);
        _streams = new StreamRelay(this);
        Requests = new RequestHandler(this, _streams);
        foreach (var (key, value) in Options.Properties ?? [])
            if (key is string && value != null)
                Table[key] = value;
        Table[Room.MaxPlayersKey] = Options.MaxPlayers;
        Table[Room.IsOpenKey] = Options.IsOpen;
        Table[Room.IsVisibleKey] = Options.IsVisible;
        Table[Room.ExpectedUsersKey] = Array.Empty<string>();
        if (Table.ContainsKey(MatchKeys.GameMode))
            Rules = new MatchRules(server, this);
    }

    public bool IsOpen => Table[Room.IsOpenKey] is true && Order.KeptBytes <= MaxKeptBytes;
    public bool IsVisible => Table[Room.IsVisibleKey] is true;
    public string[] ExpectedUsers => Table[Room.ExpectedUsersKey] as string[] ?? [];

    public Member? MemberOf(int number)
    {
        foreach (var member in Members)
            if (member.Number == number)
                return member;
        return null;
    }

    public Member? MemberOf(string userId) => Members.FirstOrDefault(member => member.UserId == userId);

    /// <summary>Active players who are not bots.</summary>
    public int ActivePersons => Members.Count(member => member.IsActive && !member.IsPractice);

    /// <summary>Objects of the scene have owner 0 and belong to the master client.</summary>
    public bool Speaks(Member member, int owner) => member.Number == (owner == 0 ? Master : owner);

    /// <summary>The view exists, and the player may move and destroy it.</summary>
    public bool Owns(Member member, int viewId) => Views.ContainsKey(viewId) && Speaks(member, ViewIds.OwnerOf(viewId));

    public bool HasObject(Member member) => Views.Keys.Any(id => ViewIds.OwnerOf(id) == member.Number);

    public bool HasSceneObject(string name) => Views.Any(view => ViewIds.OwnerOf(view.Key) == 0 && view.Value == name);

    PhotonPlayer? IPlayerDirectory.PlayerOf(int number) =>
        number > 0 && number <= _lastNumber ? new PhotonPlayer(false, number, null) : null;

    /// <summary>Checks whether there are places for a user and their friends.</summary>
    public RefusalCode PlaceFor(string userId, bool isPractice, string[] friends)
    {
        var max = Options.MaxPlayers;
        if (max == 0)
            return RefusalCode.None;
        // A bot leaves to make room for a player.
        var taken = Members.Count(member => isPractice || !member.IsPractice);
        var held = ExpectedUsers.Count(user => user != userId && MemberOf(user) == null);
        if (taken + held + 1 > max)
            return RefusalCode.RoomFull;
        var wanted = ExpectedUsers.Union(friends).Count(user => user != userId && MemberOf(user) == null);
        return taken + wanted + 1 > max ? RefusalCode.SlotError : RefusalCode.None;
    }

    /// <summary>Adds a user, or returns them to their place, and sends them everything that has happened so far.</summary>
    public void Enter(Connection connection, Hashtable ownTable, string[] friends, bool isCreator)
    {
        var member = MemberOf(connection.UserId!);
        var isBack = member != null;
        if (member == null)
        {
            if (!connection.IsPractice)
                MakeRoom();
            member = new Member(++_lastNumber, connection.UserId!, connection.IsPractice);
            if (Options.PublishUserId)
                member.Table[PhotonPlayer.UserIdKey] = member.UserId;
        }
        var brought = Permissions.Brought(this, ownTable);
        member.Table.Merge(brought);
        member.Connection = connection;
        if (!isBack)
            Members.Add(member);
        OnEntering(member, isBack);

        // The others are notified before the player receives any items. The player gets the current state of everything.
        if (isBack)
        {
            Emit(ItemKind.PlayerBack, 0, to => to.Packed(member.Number), EverybodyBut(member));
            if (brought.Count > 0)
                Emit(ItemKind.PlayerProperties, member.Number, to => to.Table(member.Number, brought), EverybodyBut(member));
        }
        else
            Emit(ItemKind.PlayerJoined, 0, to => to.Table(member.Number, member.Table), EverybodyBut(member));

        connection.Enter(this, member);
        member.Visit = new Visit(Order.Last);
        connection.Send(ToClient.Entered, to => WriteSnapshot(to, member, isCreator));
        connection.Replay(Order.Kept);
        OnEntered(member, friends);
    }

    /// <summary>
    /// Returns a user whose connection was lost, and sends them only what they have missed, so that their game goes on as if the messages
    /// were late. Returns false if that is not possible.
    /// </summary>
    /// <param name="visit">The number with which the client has joined.</param>
    /// <param name="received">The number of the last item that the client has received.</param>
    /// <param name="sent">How many items the client has sent.</param>
    public bool TryContinue(Connection connection, Member member, int visit, int received, int sent)
    {
        // Before the first new item, the client may not have received everything from before it joined.
        var isComplete = received > visit;
        if (member.Visit.IsOver || member.Visit.JoinedAfter != visit || !isComplete || Order.FindMissed(received) is not { } missed)
            return false;
        // Until the client's old items have arrived, it is not master client again. They would undo what another one has decided meanwhile.
        member.Visit.ItemsSent = sent;
        member.Connection = connection;
        connection.Enter(this, member);
        connection.Send(ToClient.Continued, to => to.Packed(member.Visit.ItemsTaken));
        Order.SendMissed(missed, member);
        OnEntering(member, isBack: true);
        Emit(ItemKind.PlayerBack, 0, to => to.Packed(member.Number), Audience.Everybody);
        OnEntered(member, []);
        return true;
    }

    private void OnEntering(Member member, bool isBack)
    {
        EmptySeconds += _server.Now - (_emptySince ?? _server.Now);
        _emptySince = null;
        if (Master == 0)
            SetMaster(member);
        Rules?.OnEntering(member, isBack);
    }

    private void OnEntered(Member member, string[] friends)
    {
        member.Friends.UnionWith(friends);
        SetExpected([.. ExpectedUsers.Union(friends).Where(user => MemberOf(user) == null)]);
        ChooseMaster();
        Rules?.OnEntered(member);
    }

    /// <summary>The player has lost the connection. Their place is kept as long as the room's options say.</summary>
    public void Drop(Member member)
    {
        if (Options.PlayerTtl == 0)
        {
            Remove(member);
            return;
        }
        Detach(member);
        member.AwaySince = _server.Now;
        Emit(ItemKind.PlayerInactive, 0, to => to.Packed(member.Number), Audience.Everybody);
        FreePlacesOfFriends();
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
        Emit(ItemKind.PlayerLeft, 0, to => to.Packed(member.Number), Audience.Everybody);
        FreePlacesOfFriends();
        foreach (var viewId in Views.Keys.Where(id => ViewIds.OwnerOf(id) == member.Number).ToArray())
            Forget(viewId);
        ChooseMaster();
        Rules?.OnGone(member);
    }

    public void Step()
    {
        Member? gone = null;
        var (isEmpty, hasLostMaster) = (true, false);
        var isBotMaster = MemberOf(Master) is { IsPractice: true };
        foreach (var member in Members)
        {
            isEmpty &= !member.IsActive;
            hasLostMaster |= member is { IsActive: true, IsHeard: false } && member.Number == Master;
            // The player has been silent for a while, and is back.
            hasLostMaster |= isBotMaster && member is { IsPractice: false, IsActive: true, IsHeard: true };
            if (!member.IsActive && _server.Now - member.AwaySince >= Options.PlayerTtl / 1000.0)
                gone = member;
        }
        if (gone != null)
        {
            Rules?.OnExpired(gone);
            Remove(gone);
        }
        if (hasLostMaster)
            ChooseMaster();
        // The creator may still be joining.
        if (isEmpty && (_lastNumber > 0 || _server.Now - CreatedAt > 20))
            _emptySince ??= _server.Now;
        else if (!isEmpty)
            Rules?.Step();
        // As long as a place is kept for somebody, they can return. But others must not find the room of a search that is over.
        var keepsPlaces = Members.Count > 0 && Rules is not { HasBegun: false };
        if (!keepsPlaces && _emptySince is { } since && _server.Now - since >= Options.EmptyRoomTtl / 1000.0)
            IsClosedForGood = true;
        _streams.Step(_server.Now);
        foreach (var member in Members)
        {
            member.Connection?.FlushItems();
            member.Connection?.CutIfStuck();
        }
    }

    public void CloseForGood() => IsClosedForGood = true;

    /// <summary>Notifies the match rules. Afterwards the server deletes the room.</summary>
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

    /// <summary>Tells a bot to leave. Its place is free at once.</summary>
    public void SendAway(Member practice)
    {
        SendEvent(practice, MatchEvents.Removed, null);
        Remove(practice);
    }

    private void ChooseMaster()
    {
        var active = FindActive();
        var current = active.FirstOrDefault(member => member.Number == Master);
        if (current is { IsPractice: false })
            return;
        // A bot is only master client if there are no players.
        var able = PreferLoaded(active);
        SetMaster(able.FirstOrDefault(member => !member.IsPractice) ?? current ?? able.FirstOrDefault());
    }

    /// <summary>The others would have to wait for a master client that still loads the level.</summary>
    private static Member[] PreferLoaded(Member[] members) =>
        Array.FindAll(members, member => member.HasLoaded) is { Length: > 0 } loaded ? loaded : members;

    /// <summary>Without the players whose connection is silent, unless that is so for everybody.</summary>
    private Member[] FindActive()
    {
        var active = Members.Where(member => member.IsActive).ToArray();
        return Array.FindAll(active, member => member.IsHeard) is { Length: > 0 } heard ? heard : active;
    }

    private void SetMaster(Member? next)
    {
        if (next?.Number == Master)
            return;
        // What it has sent may still be on its way when it is heard again.
        if (MemberOf(Master) is { IsHeard: false } silent)
            silent.Visit.ItemsSent = null;
        Master = next?.Number ?? 0;
        if (next != null)
            Emit(ItemKind.Master, 0, to => to.Packed(next.Number), Audience.Everybody);
    }

    private void FreePlacesOfFriends() =>
        SetExpected([.. ExpectedUsers.Where(user => Members.Exists(member => member.IsActive && member.Friends.Contains(user)))]);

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
        to.Packed(Order.Last);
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
            to.Table(number, record);
        ValueCodec.WriteTable(to, Table);
    }

    /// <summary>Changes room properties as one update.</summary>
    public void SetProperties(Hashtable changes, int sender = 0)
    {
        Table.Merge(changes);
        Emit(ItemKind.RoomProperties, sender, to => ValueCodec.WriteTable(to, changes), Audience.Everybody);
        Rules?.OnRoomChanged(changes);
    }

    public void SetProperties(Member member, Hashtable changes, int sender = 0)
    {
        member.Table.Merge(changes);
        Emit(ItemKind.PlayerProperties, sender, to => to.Table(member.Number, changes), Audience.Everybody);
    }

    public void SendEvent(Member target, byte code, object? content) => SendEvent(code, content, Audience.Only(target));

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

    public void Emit(ItemKind kind, int sender, Action<ByteWriter> write, Audience audience) => Order.Add(kind, sender, write, audience);

    /// <summary>Deletes a view with everything that was kept for it.</summary>
    public void Forget(int viewId)
    {
        Views.Remove(viewId);
        _streams.Forget(viewId);
        Order.Forget(viewId);
    }

    /// <summary>An inactive player, or one who still loads, cannot be master client. The next one who can replaces them.</summary>
    public void HandMasterTo(int number)
    {
        var active = PreferLoaded(FindActive());
        SetMaster(active.FirstOrDefault(member => member.Number >= number) ?? active.FirstOrDefault());
    }
}
