namespace Korvanth.Vashmere.Tools;

/// <summary>The room in which everybody meets who tries the same level. After a lost connection it finds its way back by itself.</summary>
public sealed class TestRoom : RoomCallbacks
{
    private const int SendsPerSecond = 15;
    private const float RejoinSeconds = 20;
    private const float RejoinPause = 0.5f;

    private static readonly Log _log = Log.GetLogger(nameof(TestRoom));

    private string _name = "";
    private byte _maxPlayers;
    private bool _wasLost;

    /// <summary>The level is loaded, so a lost connection is restored.</summary>
    public bool IsWatched { get; private set; }

    /// <summary>Raised when the client has joined the room. True after a lost connection.</summary>
    public event Action<bool>? Joined;

    /// <param name="name">The name of the room and of the version. Other versions cannot meet there.</param>
    public void Open(string name, byte maxPlayers)
    {
        (_name, _maxPlayers) = (name, maxPlayers);
        Connect();
    }

    private void Connect()
    {
        PhotonNetworkExtension.MessageListeners.Add(this);
        PhotonNetwork.sendRate = PhotonNetwork.sendRateOnSerialize = SendsPerSecond;
        PhotonNetwork.authentication = new AuthenticationValues { UserId = Guid.NewGuid().ToString() };
        PhotonNetwork.ConnectToMaster(PhotonConstants.EuropeIp, EmbeddedRooms.Port, PhotonConstants.AppId, _name);
    }

    public override void OnFailedToConnectToService(DisconnectCause cause) => After(1, Connect);

    public override void OnConnectedToMaster() => PhotonNetwork.JoinLobby(TypedLobby.Default);

    public override void OnJoinedLobby() => PhotonNetwork.JoinOrCreateRoom(_name, Options, TypedLobby.Default, null);

    private RoomOptions Options =>
        new()
        {
            MaxPlayers = _maxPlayers,
            // Matchmaking must not find this room.
            IsVisible = false,
            PlayerTtl = 25000,
            EmptyRoomTtl = 50000,
        };

    public override void OnJoinedRoom()
    {
        _log.Info("OnJoinedRoom");
        PhotonNetworkExtension.MessageListeners.Remove(this);
        Joined?.Invoke(_wasLost);
    }

    protected override void OnDestroyed() => PhotonNetworkExtension.MessageListeners.Remove(this);

    public IEnumerator Leave()
    {
        IsWatched = false;
        yield return PhotonAsync.Disconnect();
    }

    /// <summary>The level is loaded: from now on a lost connection is restored.</summary>
    public void Watch() => IsWatched = true;

    protected override void OnFrame()
    {
        if (IsWatched && !PhotonNetwork.inRoom)
            StartRoutine(Reconnect());
    }

    private IEnumerator Reconnect()
    {
        (IsWatched, _wasLost) = (false, true);
        _log.Info("Reconnect");
        var rejoining = PhotonAsync.FindWayBack(RejoinSeconds, isMessageQueueRunning: true);
        while (!rejoining.IsCompleted)
            yield return null;
        if (PhotonNetwork.inRoom)
        {
            _log.Info("Reconnected successfully");
            // Waits until the room has removed the old player object.
            yield return new WaitSeconds(RejoinPause);
            Joined?.Invoke(true);
            yield break;
        }
        _log.Error("Reconnection failed");
        // The window that served the rooms may have been closed. The first to connect serves them from now on.
        Connect();
    }
}
