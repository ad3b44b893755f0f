/*
 * Gives callers one awaitable entry point for connecting, entering, leaving and disconnecting.
 * Each method asks the operation class for its kind of request for an object through Create(),
 * starts it with the arguments unchanged and returns its task directly. Nothing is awaited, caught
 * or stored here, so failures reach the caller through the operation, and the order of requests is
 * the caller's responsibility.
 */
namespace Korvanth.Vashmere.Photon;

/// <summary>The requests to the room service as tasks. Each ends well, or with a <see cref="PhotonException"/> that says why not.</summary>
public static class PhotonAsync
{
    public static Task Connect(string masterServerAddress, int port, string appId, string gameVersion) =>
        AsyncConnect.Create().Connect(masterServerAddress, port, appId, gameVersion);

    /// <summary>
    /// Only the version is passed; the server address and app id come from the client's stored
    /// settings.
    /// </summary>
    public static Task ConnectUsingSettings(string gameVersion) => AsyncConnect.Create().ConnectUsingSettings(gameVersion);

    /// <summary>
    /// The nullable arguments are handed on as they are, with no defaults filled in here.
    /// </summary>
    public static Task CreateRoom(string? roomName, RoomOptions? roomOptions, TypedLobby? typedLobby, string[]? expectedUsers) =>
        AsyncCreateRoom.Create().CreateRoom(roomName, roomOptions, typedLobby, expectedUsers);

    /// <param name="isMessageQueueRunning">False holds what happens in the room until the caller lets it come.</param>
    public static Task JoinRoom(string roomName, string[]? expectedUsers, bool isMessageQueueRunning) =>
        AsyncJoinRoom.Create().JoinRoom(roomName, expectedUsers, isMessageQueueRunning);

    /// <summary>
    /// Names no room: the properties, player limit and lobby filter narrow the choice instead.
    /// </summary>
    public static Task JoinRandomRoom(
        Hashtable? expectedCustomRoomProperties,
        byte expectedMaxPlayers,
        MatchingType matchingType,
        TypedLobby? typedLobby,
        string? sqlLobbyFilter,
        string[]? expectedUsers,
        bool isMessageQueueRunning
    ) =>
        AsyncJoinRandomRoom
            .Create()
            .JoinRandomRoom(
                expectedCustomRoomProperties,
                expectedMaxPlayers,
                matchingType,
                typedLobby,
                sqlLobbyFilter,
                expectedUsers,
                isMessageQueueRunning
            );

    /// <summary>
    /// Unlike JoinRoom, this takes no expected users.
    /// </summary>
    public static Task RejoinRoom(string roomName, bool isMessageQueueRunning) =>
        AsyncRejoinRoom.Create().RejoinRoom(roomName, isMessageQueueRunning);

    /// <summary>
    /// Takes no room name, so it depends on the client still knowing its last room.
    /// </summary>
    public static Task ReconnectAndRejoin(bool isMessageQueueRunning) =>
        AsyncReconnectAndRejoin.Create().ReconnectAndRejoin(isMessageQueueRunning);

    public static Task LeaveRoom() => AsyncLeaveRoom.Create().LeaveRoom();

    public static Task Disconnect() => AsyncDisconnect.Create().Disconnect();
}
