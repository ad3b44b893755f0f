using System.Net;

namespace Korvanth.Vashmere.Photon;

/// <summary>
/// The client's access to the room service. A request returns whether it was accepted. The answer to an accepted one comes as a callback of
/// <see cref="IRoomCallbacks"/>.
/// </summary>
public static class PhotonNetwork
{
    /// <summary>How many views one player can own.</summary>
    public const int MaxViewIds = 1000;

    private static readonly PerApp<RoomHost> _host = new(() => new RoomHost(App.Current));

    internal static RoomHost Host => _host.Value;

    /// <summary>Behind all members below; for those who set up the connection itself.</summary>
    public static RoomClient Client => Host.Client;

    public static bool ConnectUsingSettings(string gameVersion) =>
        ConnectToMaster(PhotonConstants.EuropeIp, PhotonConstants.EuropePort, PhotonConstants.AppId, gameVersion);

    /// <param name="appId">Kept in the callers' settings; the server asks for the user's ticket instead.</param>
    public static bool ConnectToMaster(string address, int port, string appId, string gameVersion)
    {
        if (connectionState == ConnectionState.Disconnected)
            EmbeddedRooms.ServeIfNobodyDoes(address, port);
        return Client.Connect(address, port, gameVersion);
    }

    public static bool ReconnectAndRejoin()
    {
        // The window that served the room may be gone for good; then its successor says at once that the room is gone, too.
        if (connectionState == ConnectionState.Disconnected && IPEndPoint.TryParse(ServerAddress, out var server))
            EmbeddedRooms.ServeIfNobodyDoes(server.Address.ToString(), server.Port);
        return Client.ReconnectAndRejoin();
    }

    public static bool Disconnect() => Client.Disconnect();

    public static bool connected => Client.connected;

    /// <summary>No request is open.</summary>
    public static bool connectedAndReady => Client.connectedAndReady;
    public static ConnectionState connectionState => Client.connectionState;
    public static PeerState peerState => Client.peerState;

    /// <summary>Of the last connection tried.</summary>
    public static string ServerAddress => Client.ServerAddress;
    public static ServerConnection ServerConnection => Client.ServerConnection;

    public static AuthenticationValues authentication
    {
        get => Client.authentication;
        set => Client.authentication = value;
    }

    /// <summary>Milliseconds.</summary>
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

    /// <summary>None outside rooms.</summary>
    public static Room? room => Client.room;
    public static bool inRoom => Client.inRoom;

    /// <summary>One object for the client's whole life.</summary>
    public static PhotonPlayer player => Client.player;

    /// <summary>Sorted by number, equal on all clients.</summary>
    public static PhotonPlayer[] playerList => Client.playerList;
    public static PhotonPlayer? masterClient => Client.masterClient;
    public static bool isMasterClient => Client.isMasterClient;

    public static string playerName
    {
        get => Client.playerName;
        set => Client.playerName = value;
    }

    /// <summary>Only the present master can hand the office on.</summary>
    public static bool SetMasterClient(PhotonPlayer player) => Client.SetMasterClient(player);

    /// <summary>
    /// Creates an object of the local player's on every client. Here it exists when the call returns. Returns null if there is nothing of
    /// that name.
    /// </summary>
    public static SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation, byte group, object[]? data = null) =>
        Host.ObjectOf(Client.Instantiate(name, position, rotation, group, data, ofScene: false));

    /// <summary>The same for an object that belongs to the scene; only the master may.</summary>
    public static SceneObject? InstantiateSceneObject(string name, Vector3 position, Quaternion rotation, byte group, object[]? data) =>
        Host.ObjectOf(Client.Instantiate(name, position, rotation, group, data, ofScene: true));

    public static void Destroy(SceneObject networked)
    {
        var view = networked.GetComponent<PhotonView>();
        if (view == null || view.viewID == 0)
            throw new ArgumentException($"{networked} has no network view in use.", nameof(networked));
        Client.Destroy(view.viewID);
    }

    /// <summary>Where networked objects come from and go to. Without one they are copies of templates.</summary>
    public static INetworkObjectPool? ObjectPool
    {
        get => Host.Pool;
        set => Host.Pool = value;
    }

    /// <summary>The names that may be created.</summary>
    public static Dictionary<string, SceneObject> TemplateCache => Host.TemplateCache;

    public delegate void EventCallback(object? content, int senderId);

    public static Dictionary<byte, HashSet<EventCallback>> EventCallbacks => Host.EventCallbacks;

    public static void RegisterEvent(byte eventCode, EventCallback callback) => CallbacksOf(eventCode).Add(callback);

    public static void Unregister(byte eventCode, EventCallback callback) => CallbacksOf(eventCode).Remove(callback);

    /// <summary>False when nobody has ever asked for this code. A failure in a callback ends the call.</summary>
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

    /// <summary>Seconds of the room's clock, equal on all clients; 0 outside rooms.</summary>
    public static double time => Client.time;

    public static void FetchServerTimestamp() => Client.FetchServerTimestamp();

    /// <summary>Milliseconds there and back.</summary>
    public static int GetPing() => Client.GetPing();

    /// <summary>False holds everything that happens in the room, as while a level loads.</summary>
    public static bool isMessageQueueRunning
    {
        get => Client.isMessageQueueRunning;
        set => Client.isMessageQueueRunning = value;
    }

    /// <summary>Sends now instead of at the frame's end.</summary>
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
        /// <summary>The player of that number, or null if they are not in the room.</summary>
        public static PhotonPlayer? Find(int actorId) => PhotonNetwork.Client.FindPlayer(actorId);
    }
}
