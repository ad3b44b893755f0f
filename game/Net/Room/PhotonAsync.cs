namespace Korvanth.Vashmere.Photon;

/// <summary>The requests to the room service as tasks. A failed request throws a <see cref="PhotonException"/> with the reason.</summary>
public static class PhotonAsync
{
    private static readonly Log _log = Log.GetLogger(nameof(PhotonAsync));
    private static readonly TimeSpan _retryPause = TimeSpan.FromSeconds(0.5);

    public static Task Connect(string masterServerAddress, int port, string appId, string gameVersion) =>
        AsyncConnect.Create().Connect(masterServerAddress, port, appId, gameVersion);

    public static Task ConnectUsingSettings(string gameVersion) => AsyncConnect.Create().ConnectUsingSettings(gameVersion);

    public static Task CreateRoom(string? roomName, RoomOptions? roomOptions, TypedLobby? typedLobby, string[]? expectedUsers) =>
        AsyncCreateRoom.Create().CreateRoom(roomName, roomOptions, typedLobby, expectedUsers);

    /// <param name="isMessageQueueRunning">If false, the room's messages are held back until the caller starts the queue.</param>
    public static Task JoinRoom(string roomName, string[]? expectedUsers, bool isMessageQueueRunning) =>
        AsyncJoinRoom.Create().JoinRoom(roomName, expectedUsers, isMessageQueueRunning);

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

    public static Task RejoinRoom(string roomName, bool isMessageQueueRunning) =>
        AsyncRejoinRoom.Create().RejoinRoom(roomName, isMessageQueueRunning);

    public static Task ReconnectAndRejoin(bool isMessageQueueRunning) =>
        AsyncReconnectAndRejoin.Create().ReconnectAndRejoin(isMessageQueueRunning);

    /// <summary>
    /// Tries to rejoin the lost room until it succeeds or the server answers that the room or the place is gone. Returns whether it
    /// succeeded.
    /// </summary>
    /// <param name="seconds">How long to try.</param>
    /// <param name="isGivenUp">Returns true when the player no longer wants to rejoin.</param>
    public static async Task<bool> FindWayBack(float seconds, bool isMessageQueueRunning, Func<bool>? isGivenUp = null)
    {
        var start = Time.UnscaledNow;
        await HangUp();
        while (!PhotonNetwork.inRoom && Time.UnscaledNow - start < seconds)
        {
            await Task.Delay(_retryPause, App.Current.Clock);
            if (isGivenUp?.Invoke() == true)
                return false;
            try
            {
                await ReconnectAndRejoin(isMessageQueueRunning);
            }
            catch (Exception failure)
            {
                _log.Warning($"{failure.GetType().Name}: {failure.Message}");
                if (isGivenUp?.Invoke() == true)
                    return false;
                await HangUp();
                if (
                    failure
                    is ReconnectException
                        or PhotonJoinRoomException
                        {
                            Code: (short)RefusalCode.RoomFull or (short)RefusalCode.RoomNotFound or (short)RefusalCode.UnknownRejoiner
                        }
                )
                    break;
            }
        }
        return PhotonNetwork.inRoom;
    }

    public static Task LeaveRoom() => AsyncLeaveRoom.Create().LeaveRoom(forGood: false);

    /// <summary>Leaves the room. The player's place is not reserved.</summary>
    public static Task LeaveRoomForGood() => AsyncLeaveRoom.Create().LeaveRoom(forGood: true);

    public static Task Disconnect() => AsyncDisconnect.Create().Disconnect();

    private static Task HangUp() => AsyncDisconnect.Create().HangUp();
}
