using System.Net;

namespace Korvanth.Vashmere.Photon;

/// <summary>
/// Gives the client access to the room service. Requests return whether they were accepted. The result of an accepted request arrives as a
/// callback of <see cref="IRoomCallbacks"/>.
/// </summary>
public static class PhotonNetwork
{
    /// <summary>How many view ids each player has.</summary>
    public const int MaxViewIds = 1000;

    private static readonly PerApp<RoomHost> _host = new(() => new RoomHost(App.Current));

    internal static RoomHost Host => _host.Value;

    /// <summary>The client that all members below use. Only code that sets up the connection needs it directly.</summary>
    public static RoomClient Client => Host.Client;

    public static bool ConnectUsingSettings(string gameVersion) =>
        ConnectToMaster(PhotonConstants.EuropeIp, PhotonConstants.EuropePort, PhotonConstants.AppId, gameVersion);

    /// <param name="appId">Has no effect: the server checks the user's ticket instead.</param>
    public static bool ConnectToMaster(string address, int port, string appId, string gameVersion)
    {
        if (connectionState == ConnectionState.Disconnected)
            EmbeddedRooms.ServeIfNobodyDoes(address, port);
        return Client.Connect(address, port, gameVersion);
    }

    public static bool ReconnectAndRejoin()
    {
        // The window that ran the room service may have been closed. Then the service that replaces it answers at once that the room no
        // longer exists.
        if (connectionState == ConnectionState.Disconnected && IPEndPoint.TryParse(ServerAddress, out var server))
            EmbeddedRooms.ServeIfNobodyDoes(server.Address.ToString(), server.Port);
        return Client.ReconnectAndRejoin();
    }

    public static bool Disconnect() => Client.Disconnect();

    /// <inheritdoc cref="RoomClient.HangUp"/>
    public static bool HangUp() => Client.HangUp();

    public static bool connected => Client.connected;

    /// <summary>Whether the client is connected and has no pending request.</summary>
    public static bool connectedAndReady => Client.connectedAndReady;
    public static ConnectionState connectionState => Client.connectionState;
    public static PeerState peerState => Client.peerState;

    /// <summary>The address of the last connection attempt.</summary>
    public static string ServerAddress => Client.ServerAddress;
    public static ServerConnection ServerConnection => Client.ServerConnection;

    public static AuthenticationValues authentication
    {
        get => Client.authentication;
        set => Client.authentication = value;
    }

    /// <summary>In milliseconds.</summary>
    public static int disconnectTimeout
    {
        get => Client.disconnectTimeout;
        set => Client.disconnectTimeout = value;
    }

    public static bool JoinLobby(TypedLobby? lobby) => Client.JoinLobby(lobby);

    public static bool CreateRoom(string? name, RoomOptions? options, TypedLobby? lobby, string[]? expectedUsers) =>
        Client.CreateRoom(name, options, lobby, expectedUsers);

    public static bool JoinOrCreateRoom(string name, RoomOptions? options, TypedLobby? lobby, string[]? expectedUsers) =>
        Client.JoinOrCreateRoom(name, options, lobby, expectedUsers);

    public static bool JoinRoom(string name, string[]? expectedUsers) => Client.JoinRoom(name, expectedUsers);

    public static bool ReJoinRoom(string name) => Client.ReJoinRoom(name);

    public static bool JoinRandomRoom(
        Hashtable? expectedProperties,
        byte maxPlayers,
        MatchingType matchingType,
        TypedLobby? lobby,
        string? sqlLobbyFilter,
        string[]? expectedUsers
    ) => Client.JoinRandomRoom(expectedProperties, maxPlayers, matchingType, lobby, sqlLobbyFilter, expectedUsers);

    public static bool LeaveRoom(bool becomeInactive = true) => Client.LeaveRoom(becomeInactive);

    /// <summary>The current room, or null outside of rooms.</summary>
    public static Room? room => Client.room;
    public static bool inRoom => Client.inRoom;

    /// <summary>The local player. It is the same object for as long as the client runs.</summary>
    public static PhotonPlayer player => Client.player;

    /// <summary>The players in the room, sorted by number, so the order is the same on all clients.</summary>
    public static PhotonPlayer[] playerList => Client.playerList;
    public static PhotonPlayer? masterClient => Client.masterClient;
    public static bool isMasterClient => Client.isMasterClient;

    /// <inheritdoc cref="RoomClient.heardAt"/>
    public static double heardAt => Client.heardAt;

    /// <inheritdoc cref="RoomClient.lastItem"/>
    public static int lastItem => Client.lastItem;

    /// <inheritdoc cref="RoomClient.isCatchingUp"/>
    public static bool isCatchingUp => Client.isCatchingUp;

    public static string playerName
    {
        get => Client.playerName;
        set => Client.playerName = value;
    }

    /// <summary>Makes another player the master client. Only the current master client can do that.</summary>
    public static bool SetMasterClient(PhotonPlayer player) => Client.SetMasterClient(player);

    /// <summary>
    /// Creates an object of the local player on every client. On this client it exists when the call returns. Returns null if there is no
    /// object with this name.
    /// </summary>
    public static SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation, byte group, object[]? data = null) =>
        Host.ObjectOf(Client.Instantiate(name, position, rotation, group, data, ofScene: false));

    /// <summary>The same for an object that belongs to the scene. Only the master client may call this.</summary>
    public static SceneObject? InstantiateSceneObject(string name, Vector3 position, Quaternion rotation, byte group, object[]? data) =>
        Host.ObjectOf(Client.Instantiate(name, position, rotation, group, data, ofScene: true));

    public static void Destroy(SceneObject networked)
    {
        var view = networked.GetComponent<PhotonView>();
        if (view == null || view.viewID == 0)
            throw new ArgumentException($"{networked} has no network view in use.", nameof(networked));
        Client.Destroy(view.viewID);
    }

    /// <summary>The pool that provides networked objects. Without a pool, they are created from templates.</summary>
    public static INetworkObjectPool? ObjectPool
    {
        get => Host.Pool;
        set => Host.Pool = value;
    }

    /// <summary>The templates of networked objects by name.</summary>
    public static Dictionary<string, SceneObject> TemplateCache => Host.TemplateCache;

    public delegate void EventCallback(object? content, int senderId);

    public static Dictionary<byte, HashSet<EventCallback>> EventCallbacks => Host.EventCallbacks;

    public static void RegisterEvent(byte eventCode, EventCallback callback) => CallbacksOf(eventCode).Add(callback);

    public static void Unregister(byte eventCode, EventCallback callback) => CallbacksOf(eventCode).Remove(callback);

    /// <summary>
    /// Passes an event to its handlers. Returns false if the code has none. An exception in a handler is passed on to the caller.
    /// </summary>
    public static bool CallEvent(byte eventCode, object? content, int senderId)
    {
        if (!EventCallbacks.TryGetValue(eventCode, out var callbacks))
            return false;
        foreach (var callback in callbacks.ToArray())
            callback(content, senderId);
        return true;
    }

    public static bool RaiseEvent(byte eventCode, object? content, bool reliable, RaiseEventOptions? options) =>
        Client.RaiseEvent(eventCode, content, reliable, options);

    private static HashSet<EventCallback> CallbacksOf(byte eventCode) =>
        EventCallbacks.TryGetValue(eventCode, out var known) ? known : EventCallbacks[eventCode] = [];

    /// <summary>The room's clock in seconds. It is the same on all clients, and 0 outside of rooms.</summary>
    public static double time => Client.time;

    public static void FetchServerTimestamp() => Client.FetchServerTimestamp();

    /// <summary>The round-trip time in milliseconds.</summary>
    public static int GetPing() => Client.GetPing();

    /// <summary>Set it to false to hold back all messages of the room, for example while a level loads.</summary>
    public static bool isMessageQueueRunning
    {
        get => Client.isMessageQueueRunning;
        set => Client.isMessageQueueRunning = value;
    }

    /// <summary>Sends queued messages now instead of at the end of the frame.</summary>
    public static void SendOutgoingCommands() => Client.SendOutgoingCommands();

    public static int sendRate
    {
        get => Client.sendRate;
        set => Client.sendRate = value;
    }

    public static int sendRateOnSerialize
    {
        get => Client.sendRateOnSerialize;
        set => Client.sendRateOnSerialize = value;
    }

    public static int onlinePlayerCount => Client.onlinePlayerCount;
    public static LinkStatistics linkStatistics => Client.linkStatistics;
}

public static class PhotonPlayerExtensions
{
    extension(PhotonPlayer)
    {
        /// <summary>Finds a player by number. Returns null if they are not in the room.</summary>
        public static PhotonPlayer? Find(int actorId) => PhotonNetwork.Client.FindPlayer(actorId);
    }
}
