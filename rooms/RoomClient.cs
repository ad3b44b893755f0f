using Korvanth.Rooms.Client;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms;

/// <summary>
/// The client of the room service. Requests return whether they were accepted. An accepted request always ends with one of its callbacks,
/// at the latest after <see cref="disconnectTimeout"/>. Call <see cref="Service"/> first in a frame and <see cref="Flush"/> last.
/// </summary>
public sealed class RoomClient : IPropertyWriter
{
    private enum Request
    {
        None,
        Connect,
        Lobby,
        Create,
        Join,
        RandomJoin,
        Leave,
        Disconnect,
    }

    /// <summary>Seconds between two questions to the server while this client may have missed something.</summary>
    private const double CatchUpInterval = 0.1;

    private readonly GuardedHost _host;
    private readonly IDialer _dialer;
    private readonly RoomClock _clock;
    private readonly ViewIds _viewIds = new();
    private readonly Outbox _outbox = new();
    private readonly ByteWriter _message = new();

    private ILink? _link;
    private RoomSession? _session;

    /// <summary>The connection was lost inside the room. The session goes on with the next one.</summary>
    private bool _isAway;

    /// <summary>After a silence, this client does not know whether it is still master client until it has caught up.</summary>
    private bool _mustCatchUp;
    private double _silentAt;
    private double _heardAt;
    private Request _request;
    private double _deadline;
    private double _nextClockQuestion;
    private int _streamOrder;
    private bool _isSignInSent;

    private Endpoint? _endpoint;
    private TypedLobby _lobby = TypedLobby.Default;
    private Hashtable _brought = [];
    private string? _lastRoom;
    private bool _rejoinAfterSignIn;

    public RoomClient(IRoomHost host, TimeProvider clock, IDialer? dialer = null)
    {
        _host = new GuardedHost(host);
        _clock = new RoomClock(clock);
        _dialer = dialer ?? new Dialer();
        player.Client = this;
    }

    public ConnectionState connectionState { get; private set; }

    public PeerState peerState =>
        connectionState switch
        {
            ConnectionState.Connected => PeerState.Connected,
            ConnectionState.Disconnecting => PeerState.Disconnecting,
            ConnectionState.Connecting when _isSignInSent => PeerState.Initialising,
            ConnectionState.Connecting => PeerState.Connecting,
            _ => PeerState.Disconnected,
        };

    public bool connected => connectionState == ConnectionState.Connected;

    /// <summary>No request is pending.</summary>
    public bool connectedAndReady => connected && _request == Request.None;

    /// <summary>The address of the last connection.</summary>
    public string ServerAddress => _endpoint == null ? "" : $"{_endpoint.Address}:{_endpoint.Port}";
    public ServerConnection ServerConnection { get; private set; }

    public AuthenticationValues authentication { get; set; } = new();

    /// <summary>Returns the ticket that identifies the player. Called for each sign-in.</summary>
    public Func<string?> Ticket { get; set; } = () => null;

    public bool IsPracticePlayer { get; set; }

    /// <summary>Milliseconds without an answer after which the connection counts as lost.</summary>
    public int disconnectTimeout { get; set; } = 10000;

    /// <summary>Connects and signs in.</summary>
    public bool Connect(string address, int port, string gameVersion)
    {
        if (connectionState != ConnectionState.Disconnected)
            return false;
        Dial(new Endpoint(address, port, gameVersion));
        return true;
    }

    /// <summary>Only possible after a connection was lost or closed inside a room.</summary>
    public bool ReconnectAndRejoin()
    {
        if (connectionState != ConnectionState.Disconnected || _endpoint == null || _lastRoom == null)
            return false;
        _rejoinAfterSignIn = true;
        Dial(_endpoint);
        return true;
    }

    public bool Disconnect()
    {
        if (_isAway)
            LeaveSession();
        return HangUp();
    }

    /// <summary>Disconnects, but does not forget the room from which the connection was lost, because the game tries to return to it.</summary>
    public bool HangUp()
    {
        if (connectionState is ConnectionState.Disconnected or ConnectionState.Disconnecting)
            return false;
        SendOutgoingCommands();
        EndOpenRequest(DisconnectCause.None);
        connectionState = ConnectionState.Disconnecting;
        if (!_isAway)
            _session?.Close();
        _request = Request.Disconnect;
        _link!.Close(DisconnectCause.None);
        return true;
    }

    /// <summary>Also set while the connection is lost, as long as the game may return.</summary>
    public Room? room => _session?.Room;
    public bool inRoom => _session != null && !_isAway;

    public bool JoinLobby(TypedLobby? lobby)
    {
        if (!connectedAndReady || inRoom)
            return false;
        _lobby = lobby ?? TypedLobby.Default;
        Ask(Request.Lobby, ToServer.JoinLobby, _ => { });
        return true;
    }

    public bool CreateRoom(string? name, RoomOptions? options, TypedLobby? lobby, string[]? expectedUsers) =>
        Enter(Request.Create, EnterKind.Create, name, options, lobby, expectedUsers);

    public bool JoinOrCreateRoom(string name, RoomOptions? options, TypedLobby? lobby, string[]? expectedUsers) =>
        Enter(Request.Join, EnterKind.JoinOrCreate, name, options, lobby, expectedUsers);

    public bool JoinRoom(string name, string[]? expectedUsers) => Enter(Request.Join, EnterKind.Join, name, null, null, expectedUsers);

    public bool ReJoinRoom(string name) => Enter(Request.Join, EnterKind.Rejoin, name, null, null, null);

    public bool JoinRandomRoom(
        Hashtable? expectedProperties,
        byte maxPlayers,
        MatchingType matchingType,
        TypedLobby? lobby,
        string? sqlLobbyFilter,
        string[]? expectedUsers
    ) =>
        Enter(
            Request.RandomJoin,
            new EnterRequest(EnterKind.Random, null, lobby ?? _lobby, OwnTable())
            {
                ExpectedUsers = expectedUsers ?? [],
                Wanted = expectedProperties ?? [],
                WantedMaxPlayers = maxPlayers,
                Filter = sqlLobbyFilter,
            }
        );

    /// <param name="becomeInactive">True to keep the player's place as long as the room's options say.</param>
    public bool LeaveRoom(bool becomeInactive = true)
    {
        if (!connectedAndReady || _session == null)
            return false;
        SendOutgoingCommands();
        _session.Close();
        Ask(Request.Leave, ToServer.Leave, to => to.Bool(becomeInactive));
        return true;
    }

    /// <summary>The same object as long as the client exists. Only its id changes.</summary>
    public PhotonPlayer player { get; } = new(true, PhotonPlayer.NoNumber, null);

    /// <summary>Sorted by id, in the same order on all clients. Includes this client and inactive players.</summary>
    public PhotonPlayer[] playerList => _session?.PlayerList ?? [];
    PhotonPlayer[] IPropertyWriter.PlayerList => playerList;
    public PhotonPlayer? masterClient => _session?.Master;

    /// <summary>Also false while the server is silent, because it may have chosen another master client.</summary>
    public bool isMasterClient => inRoom && _session!.IsMaster && !isCatchingUp && _link!.SilentMs < Protocol.MasterDoubtMs;

    /// <summary>Whether this client is about to get what it has missed during a silence.</summary>
    public bool isCatchingUp => inRoom && (_mustCatchUp || !_session!.IsUpToDate);

    /// <summary>When this client last heard from the server, in seconds on the room's clock. What it knows of the others is as old.</summary>
    public double heardAt => _session != null ? _heardAt : 0;

    /// <summary>The number of the last item in the room's order that this client has applied. During a remote call, it is that of the call.</summary>
    public int lastItem => _session?.LastItem ?? 0;

    public string playerName
    {
        get => player.NickName;
        set => Write(player, new() { [PhotonPlayer.NameKey] = value });
    }

    public PhotonPlayer? FindPlayer(int actorId) => _session?.Find(actorId);

    public bool SetMasterClient(PhotonPlayer target) => _session?.Actions.SetMaster(target) ?? false;

    /// <summary>
    /// Creates an object on this client at once, and on the others in the room's order. Returns its view id, or 0 if there is no object
    /// with this name.
    /// </summary>
    public int Instantiate(string name, Vector3 position, Quaternion rotation, byte group, object?[]? data, bool ofScene) =>
        Inside.Actions.Instantiate(name, position, rotation, group, data, ofScene);

    public void Destroy(int viewId) => Inside.Actions.Destroy(viewId);

    /// <summary>This client owns the view, or it belongs to the scene and this is the master client.</summary>
    public bool IsMine(int viewId) => _session?.IsMine(viewId) ?? false;

    /// <summary>Calls a method of the view's object on every client, also on this one, in the room's order.</summary>
    public void Call(int viewId, string methodName, PhotonTargets target, params object?[] arguments)
    {
        if (target < PhotonTargets.AllViaServer)
            throw new NotSupportedException($"{methodName}: calls go through the server; {target} is not supported.");
        _session?.Actions.SendCall(viewId, methodName, target != PhotonTargets.AllViaServer, arguments);
    }

    public bool RaiseEvent(byte eventCode, object? content, bool reliable, RaiseEventOptions? options)
    {
        if (_session == null)
            return false;
        _session.Actions.RaiseEvent(eventCode, content, reliable, options);
        return true;
    }

    /// <summary>Seconds on the room's clock, the same on all clients. 0 outside of rooms.</summary>
    public double time => _session?.Time(_clock.Server) ?? 0;

    /// <summary>Synchronises the clock at once.</summary>
    public void FetchServerTimestamp() => _nextClockQuestion = 0;

    public int GetPing() => _link?.RoundTripMs ?? 0;

    /// <summary>False pauses all messages of the room.</summary>
    public bool isMessageQueueRunning { get; set; } = true;

    /// <summary>Has no effect, but callers set it. Messages are always sent at the end of a frame.</summary>
    public int sendRate { get; set; } = 20;

    /// <summary>How often per second the state of own views is sent.</summary>
    public int sendRateOnSerialize { get; set; } = 15;

    public int onlinePlayerCount { get; private set; }
    public LinkStatistics linkStatistics => _link?.Statistics ?? default;

    /// <summary>Handles received messages. Call it first in a frame.</summary>
    public void Service()
    {
        _clock.Advance();
        if (connectionState == ConnectionState.Disconnected)
            return;
        if (connectionState == ConnectionState.Disconnecting)
        {
            End();
            _host.Notify(PhotonNetworkingMessage.OnDisconnectedFromService);
            return;
        }
        if (_link!.SilentMs >= Protocol.MasterDoubtMs)
            DoubtMaster();
        if (!_isAway && !_mustCatchUp)
            _heardAt = time - _link.SilentMs / 1000.0;
        while (_link!.Receive(out var message))
        {
            if (!Take(message.Bytes.Span))
            {
                Fail(DisconnectCause.ReceiveFailure);
                return;
            }
            // A callback may have closed this connection, or already opened the next one.
            if (connectionState is ConnectionState.Disconnected or ConnectionState.Disconnecting)
                return;
        }
        if (_link.State == LinkState.Closed)
            Fail(_link.Cause);
        else if (_request != Request.None && _clock.Local > _deadline)
            Fail(_isSignInSent ? DisconnectCause.ClientTimeout : DisconnectCause.ConnectFailure);
        // Without a connection, the game does not follow the match. What has arrived just before waits until it does again.
        else if (inRoom && !_session!.Work())
            Fail(DisconnectCause.ReceiveFailure);
    }

    private void DoubtMaster() => (_mustCatchUp, _silentAt) = (true, _clock.Local);

    /// <summary>Sends the messages of this frame. Call it last in a frame.</summary>
    public void Flush()
    {
        if (_link?.State != LinkState.Connected || connectionState is ConnectionState.Disconnected or ConnectionState.Disconnecting)
            return;
        if (!_isSignInSent)
            SignIn();
        if (connected)
            AskForTime();
        _session?.Actions.SendTakenBack(_clock.Local);
        SendOutgoingCommands();
        if (!_isAway)
            _session?.Actions.SendStreams(_clock.Local, sendRateOnSerialize, message => _link.Send(message, reliable: false));
    }

    /// <summary>Sends at once instead of at the end of the frame.</summary>
    public void SendOutgoingCommands()
    {
        if (_outbox.IsEmpty)
            return;
        if (!_isAway)
            _link?.Send(_outbox.Message, reliable: true);
        _outbox.Sent();
    }

    /// <summary>For tests: interrupts the connection without notifying either side.</summary>
    internal void CutLink()
    {
        if (_link is LocalLink local)
            local.Cut();
        else
            _link?.Close(DisconnectCause.None);
    }

    /// <summary>For tests: ends an interruption before either side has given up the connection.</summary>
    internal void MendLink() => (_link as LocalLink)?.Mend();

    internal int NextStreamOrder() => ++_streamOrder;

    /// <summary>Takes effect on this client at once and is sent to everybody as one update.</summary>
    public void Write(PhotonPlayer target, Hashtable changes)
    {
        if (changes.Count == 0)
            return;
        if (_session != null && _session.Find(target.actorID) is not null)
        {
            _session.Actions.Write(target, changes);
            return;
        }
        target.Shared.Put(changes);
        _host.Notify(PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged, target, new Hashtable(changes));
    }

    void IPropertyWriter.Write(Room target, Hashtable changes)
    {
        if (changes.Count > 0 && _session?.Room == target)
            _session.Actions.Write(target, changes);
    }

    private RoomSession Inside => _session ?? throw new InvalidOperationException("The client is in no room.");

    private void Dial(Endpoint endpoint)
    {
        _endpoint = endpoint;
        ServerConnection = ServerConnection.MasterServer;
        if (!_rejoinAfterSignIn)
            LeaveSession();
        if (!_isAway)
            _clock.Reset();
        _isSignInSent = false;
        _nextClockQuestion = 0;
        connectionState = ConnectionState.Connecting;
        Open(Request.Connect);
        _link = _dialer.Dial(endpoint.Address, endpoint.Port, disconnectTimeout);
    }

    private void SignIn()
    {
        _isSignInSent = true;
        Send(
            ToServer.SignIn,
            to =>
            {
                to.Int32(Protocol.Version);
                to.Text(_endpoint!.GameVersion);
                // A guest keeps the id that the server has assigned.
                to.Text(authentication.UserId ?? (_rejoinAfterSignIn ? player.UserId : null));
                to.Text(Ticket());
                to.Bool(IsPracticePlayer);
                to.Double(_clock.Local);
            }
        );
    }

    private void AskForTime()
    {
        if (_clock.Local < _nextClockQuestion)
            return;
        _nextClockQuestion = _clock.Local + (_mustCatchUp ? CatchUpInterval : _clock.Interval);
        _message.Clear();
        _message.Byte((byte)ToServer.Clock);
        _message.Double(_clock.Local);
        // Until all of these have arrived, the server does not make this client master client again after a silence.
        _message.Packed(_outbox.Count);
        _link!.Send(_message.Written, reliable: false);
    }

    private bool Enter(Request request, EnterKind kind, string? name, RoomOptions? options, TypedLobby? lobby, string[]? expectedUsers) =>
        Enter(
            request,
            new EnterRequest(kind, name, lobby ?? _lobby, OwnTable()) { ExpectedUsers = expectedUsers ?? [], Options = options ?? new() }
        );

    private bool Enter(Request request, EnterRequest how)
    {
        if (!connectedAndReady || inRoom)
            return false;
        if (_isAway && how.Kind == EnterKind.Rejoin)
            how = how with { Visit = _session!.JoinedAfter, Received = _session.FindLastReceived(), Sent = _outbox.Count };
        ServerConnection = ServerConnection.GameServer;
        Ask(request, ToServer.Enter, how.Write);
        return true;
    }

    private Hashtable OwnTable()
    {
        // What the room knows of a player who returns is newer.
        _brought = _isAway ? [] : player.Shared.ToBring();
        _brought[PhotonPlayer.NameKey] = playerName;
        return _brought;
    }

    private void Ask(Request request, ToServer kind, Action<ByteWriter> write)
    {
        Open(request);
        Send(kind, write);
    }

    private void Open(Request request)
    {
        _request = request;
        _deadline = _clock.Local + disconnectTimeout / 1000.0;
    }

    private void Send(ToServer kind, Action<ByteWriter> write)
    {
        _message.Clear();
        _message.Byte((byte)kind);
        write(_message);
        _link!.Send(_message.Written, reliable: true);
    }

    /// <summary>Returns false if the message is invalid.</summary>
    private bool Take(ReadOnlySpan<byte> message)
    {
        var reader = new ByteReader(message);
        switch ((ToClient)reader.Byte())
        {
            case ToClient.SignedIn when connectionState == ConnectionState.Connecting:
                player.Shared.Marks[PhotonPlayer.UserIdKey] = reader.Text();
                TakeTime(ref reader);
                if (!reader.Failed)
                    OnSignedIn();
                break;
            case ToClient.Clock:
                TakeTime(ref reader);
                break;
            case ToClient.JoinedLobby when _request == Request.Lobby:
                _request = Request.None;
                _host.Notify(PhotonNetworkingMessage.OnJoinedLobby);
                break;
            case ToClient.Refused when _request is Request.Create or Request.Join or Request.RandomJoin:
                var (code, text) = (reader.Int16(), reader.Text() ?? "");
                if (!reader.Failed)
                    OnRefused(code, text);
                break;
            case ToClient.Entered when _request is Request.Create or Request.Join or Request.RandomJoin:
                return OnEntered(ref reader);
            case ToClient.Continued when _isAway && _request == Request.Join:
                Continue(reader.Packed());
                break;
            case ToClient.Left when _request == Request.Leave:
                LeaveSession();
                _request = Request.None;
                _lastRoom = null;
                ServerConnection = ServerConnection.MasterServer;
                _host.Notify(PhotonNetworkingMessage.OnLeftRoom);
                _host.Notify(PhotonNetworkingMessage.OnConnectedToMaster);
                break;
            case ToClient.Items:
                _session?.Put(reader.Rest);
                break;
            case ToClient.Streams:
                _session?.PutStreams(ref reader);
                break;
            // The answer to a request that was cancelled meanwhile.
            case >= ToClient.SignedIn and <= ToClient.Continued:
                break;
            default:
                return false;
        }
        return !reader.Failed;
    }

    private void TakeTime(ref ByteReader reader)
    {
        var (askedAt, serverTime, online) = (reader.Double(), reader.Double(), reader.Packed());
        if (reader.Failed)
            return;
        _clock.Answer(askedAt, serverTime);
        onlinePlayerCount = online;
        if (!reader.AtEnd && Progress.Read(ref reader) is var progress && !reader.Failed && progress.JoinedAfter == _session?.JoinedAfter)
            TakeProgress(progress, askedAt);
    }

    private void TakeProgress(Progress progress, double askedAt)
    {
        _outbox.Confirm(progress.ItemsTaken);
        if (!_mustCatchUp || askedAt < _silentAt)
            return;
        _mustCatchUp = false;
        _session!.CatchUpTo(progress.Last);
    }

    private void OnSignedIn()
    {
        connectionState = ConnectionState.Connected;
        _request = Request.None;
        _clock.Advance();
        if (_rejoinAfterSignIn)
        {
            _rejoinAfterSignIn = false;
            ReJoinRoom(_lastRoom!);
        }
        _host.Notify(PhotonNetworkingMessage.OnConnectedToMaster);
    }

    private void OnRefused(short code, string text)
    {
        var notice = _request switch
        {
            Request.Create => PhotonNetworkingMessage.OnCreateRoomFailed,
            Request.Join => PhotonNetworkingMessage.OnJoinRoomFailed,
            _ => PhotonNetworkingMessage.OnRandomJoinFailed,
        };
        _request = Request.None;
        ServerConnection = ServerConnection.MasterServer;
        if (notice == PhotonNetworkingMessage.OnJoinRoomFailed)
            _host.Notify(notice, code, text, new Dictionary<byte, object>());
        else
            _host.Notify(notice, code, text);
    }

    private bool OnEntered(ref ByteReader reader)
    {
        var isCreated = reader.Bool();
        // The server no longer has everything that this client has missed.
        if (_isAway)
        {
            LeaveSession();
            player.CustomProperties.Clear();
        }
        _outbox.Reset();
        _host.EnterRoom();
        var session = new RoomSession(this, _host, player, _brought, _viewIds, _outbox, ref reader);
        if (reader.Failed)
        {
            session.End();
            return false;
        }
        (_session, _mustCatchUp) = (session, false);
        _request = Request.None;
        _lastRoom = session.Room.Name;
        if (isCreated)
            _host.Notify(PhotonNetworkingMessage.OnCreatedRoom);
        _host.Notify(PhotonNetworkingMessage.OnJoinedRoom);
        return true;
    }

    /// <summary>Goes on in the room after a lost connection. The next messages contain what this client has missed.</summary>
    private void Continue(int itemsTaken)
    {
        (_isAway, _request) = (false, Request.None);
        DoubtMaster();
        _outbox.Confirm(itemsTaken);
        foreach (var message in _outbox.Unconfirmed)
            _link!.Send(message, reliable: true);
        _host.Notify(PhotonNetworkingMessage.OnJoinedRoom);
    }

    private void Fail(DisconnectCause cause)
    {
        var wasConnected = connected;
        _link!.Close(cause);
        // After invalid data, the client has to join anew.
        _isAway |= _session is { IsClosed: false } && cause != DisconnectCause.ReceiveFailure;
        // Both callbacks end any pending request. The callers know which one they wait for.
        End();
        _host.Notify(wasConnected ? PhotonNetworkingMessage.OnConnectionFail : PhotonNetworkingMessage.OnFailedToConnectToService, cause);
        _host.Notify(PhotonNetworkingMessage.OnDisconnectedFromService);
    }

    /// <summary>Ends a request that can no longer be answered.</summary>
    private void EndOpenRequest(DisconnectCause cause)
    {
        var wasOpen = _request != Request.None;
        _request = Request.None;
        if (wasOpen)
            _host.Notify(connected ? PhotonNetworkingMessage.OnConnectionFail : PhotonNetworkingMessage.OnFailedToConnectToService, cause);
    }

    private void End()
    {
        if (!_isAway)
            LeaveSession();
        _request = Request.None;
        _rejoinAfterSignIn = false;
        connectionState = ConnectionState.Disconnected;
    }

    private void LeaveSession()
    {
        _outbox.Reset();
        _session?.End();
        (_session, _isAway) = (null, false);
    }

    private sealed record Endpoint(string Address, int Port, string GameVersion);
}
