namespace Korvanth.Rooms;

/// <summary>To whom a call goes. Only the last three exist; the others are refused at the caller.</summary>
public enum PhotonTargets
{
    All,
    Others,
    MasterClient,
    AllBuffered,
    OthersBuffered,

    /// <summary>Everybody in the room, the caller too, in the room's one order.</summary>
    AllViaServer,

    /// <summary>The same, and kept for those who join later until the view is destroyed.</summary>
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

/// <summary>Which role the server plays for this client at the moment.</summary>
public enum ServerConnection
{
    /// <summary>Outside a room.</summary>
    MasterServer,

    /// <summary>Inside a room, or entering one.</summary>
    GameServer,

    /// <summary>Never in use.</summary>
    NameServer,
}

public enum MatchingType
{
    /// <summary>The room with most people first.</summary>
    FillRoom,
}

/// <summary>Why a connection failed or ended.</summary>
public enum DisconnectCause
{
    None = 0,
    SecurityFailure = 1022,

    /// <summary>Nobody answers.</summary>
    ConnectFailure = 1023,

    /// <summary>The other side speaks another version.</summary>
    Failure = 1026,

    /// <summary>The server sent what cannot be read.</summary>
    ReceiveFailure = 1039,

    /// <summary>The server was silent for too long.</summary>
    ClientTimeout = 1040,

    /// <summary>The client was silent for too long.</summary>
    ServerTimeout = 1041,

    /// <summary>The server is full; try again later.</summary>
    ServerUserLimit = 1042,

    /// <summary>Removed, limits broken, signed in elsewhere, or the server stops.</summary>
    ServerLogic = 1043,
    TicketExpired = 32753,
    InvalidRegion = 32756,
    UserLimit = 32757,
    InvalidAuthentication = 32767,
}

/// <summary>Why the server refused a request about rooms. The number travels as a 16-bit integer.</summary>
public enum RefusalCode : short
{
    InvalidRequest = -2,
    None = 0,

    /// <summary>No places for the expected users.</summary>
    SlotError = 32742,

    /// <summary>No place is kept for this user.</summary>
    UnknownRejoiner = 32748,
    PlaceChanging = 32749,

    /// <summary>The match's own rules say no; the text is a JSON record of code and message.</summary>
    RefusedByRules = 32752,
    UserLimit = 32757,
    RoomNotFound = 32758,
    NoMatchFound = 32760,
    RoomClosed = 32764,
    RoomFull = 32765,
    RoomExists = 32766,
}

/// <summary>What the client tells the game. The numbers are fixed.</summary>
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
