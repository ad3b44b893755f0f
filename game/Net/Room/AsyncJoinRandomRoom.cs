/*
 * Enters a random room that matches the filters, and reports a refusal from either failure
 * callback as a PhotonJoinRoomException without parameters.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncJoinRandomRoom : AsyncEntering<AsyncJoinRandomRoom>
{
    public Task JoinRandomRoom(
        Hashtable? expectedCustomRoomProperties,
        byte expectedMaxPlayers,
        MatchingType matchingType,
        TypedLobby? typedLobby,
        string? sqlLobbyFilter,
        string[]? expectedUsers,
        bool isMessageQueueRunning
    )
    {
        // Must be stored before the request, because OnJoinedRoom applies it to the message queue
        // before the wait ends.
        _isMessageQueueRunning = isMessageQueueRunning;
        return Run(
            PhotonNetwork.JoinRandomRoom(
                expectedCustomRoomProperties,
                expectedMaxPlayers,
                matchingType,
                typedLobby,
                sqlLobbyFilter,
                expectedUsers
            ),
            Refused("JoinRandomRoom")
        );
    }

    public override void OnRandomJoinFailed(object[] codeAndMsg) => FailToJoin(codeAndMsg, withParameters: false);

    public override void OnJoinRoomFailed(object[] codeAndMsg) => FailToJoin(codeAndMsg, withParameters: false);
}
