namespace Korvanth.Rooms;

/// <summary>The receivers of a remote call. Only the last three exist; the caller gets an error for the others.</summary>
public enum PhotonTargets
{
    All,
    Others,
    MasterClient,
    AllBuffered,
    OthersBuffered,

    /// <summary>Everybody in the room including the caller, in the room's order.</summary>
    AllViaServer,

    /// <summary>The same, and also players who join later, until the view is destroyed.</summary>
    AllBufferedViaServer,
    AllGlobalBuffered,
}

public enum ReceiverGroup : byte
{
    Others = 0,
    All = 1,
}

public enum ConnectionState
{
    Disconnected,
    Connecting,
    Connected,
    Disconnecting,
}

public enum PeerState : byte
{
    Disconnected = 0,
    Connecting = 1,
    Connected = 3,
    Disconnecting = 4,
    Initialising = 10,
}

/// <summary>The current role of the server for this client.</summary>
public enum ServerConnection
{
    /// <summary>Outside a room.</summary>
    MasterServer,

    /// <summary>Inside a room, or entering one.</summary>
    GameServer,

    /// <summary>Not used.</summary>
    NameServer,
}

public enum MatchingType
{
    /// <summary>Prefers the room with the most players.</summary>
    FillRoom,
}

/// <summary>Why a connection failed or ended.</summary>
public enum DisconnectCause
{
    None = 0,
    SecurityFailure = 1022,

    /// <summary>Nobody has answered.</summary>
    ConnectFailure = 1023,

    /// <summary>The server has another version.</summary>
    Failure = 1026,

    /// <summary>The server has sent invalid data.</summary>
    ReceiveFailure = 1039,

    /// <summary>The server did not answer in time.</summary>
    ClientTimeout = 1040,

    /// <summary>The client did not answer in time.</summary>
    ServerTimeout = 1041,

    /// <summary>The server is full; try again later.</summary>
    ServerUserLimit = 1042,

    /// <summary>The player was removed, has exceeded the limits or has signed in elsewhere, or the server has stopped.</summary>
    ServerLogic = 1043,
    TicketExpired = 32753,
    InvalidRegion = 32756,
    UserLimit = 32757,
    InvalidAuthentication = 32767,
}

/// <summary>Why the server has refused a request about rooms. Sent as a 16-bit integer.</summary>
public enum RefusalCode : short
{
    InvalidRequest = -2,
    None = 0,

    /// <summary>No places for the expected users.</summary>
    SlotError = 32742,

    /// <summary>There is no place reserved for this user.</summary>
    UnknownRejoiner = 32748,
    PlaceChanging = 32749,

    /// <summary>The rules of the match refuse the player. The text is JSON with a code and a message.</summary>
    RefusedByRules = 32752,
    UserLimit = 32757,
    RoomNotFound = 32758,
    NoMatchFound = 32760,
    RoomClosed = 32764,
    RoomFull = 32765,
    RoomExists = 32766,
}

/// <summary>The messages from the client to the game. The numbers must not change.</summary>
public enum PhotonNetworkingMessage
{
    OnConnectedToService,
    OnLeftRoom,
    OnMasterClientSwitched,
    OnCreateRoomFailed,
    OnJoinRoomFailed,
    OnCreatedRoom,
    OnJoinedLobby,
    OnLeftLobby,
    OnDisconnectedFromService,
    OnConnectionFail,
    OnFailedToConnectToService,
    OnReceivedRoomListUpdate,
    OnJoinedRoom,
    OnPlayerConnected,
    OnPlayerDisconnected,
    OnRandomJoinFailed,
    OnConnectedToMaster,
    OnPhotonSerializeView,
    OnNetworkInstantiate,
    OnMaxCcuReached,
    OnCustomRoomPropertiesChanged,
    OnPhotonPlayerPropertiesChanged,
    OnUpdatedFriendList,
    OnCustomAuthenticationFailed,
    OnCustomAuthenticationResponse,
    OnWebRpcResponse,
    OnOwnershipRequest,
    OnLobbyStatisticsUpdate,
    OnPlayerActivityChanged,
    OnOwnershipTransfered,
}
