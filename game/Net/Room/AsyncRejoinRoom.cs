/*
 * Rejoins a room by name; an immediate refusal throws a PhotonStateException, a later one a
 * PhotonJoinRoomException with parameters.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncRejoinRoom : AsyncEntering<AsyncRejoinRoom>
{
    public Task RejoinRoom(string roomName, bool isMessageQueueRunning)
    {
        _isMessageQueueRunning = isMessageQueueRunning;
        return Run(PhotonNetwork.ReJoinRoom(roomName), Refused("RejoinRoom"));
    }

    public override void OnJoinRoomFailed(object[] codeAndMsg) => FailToJoin(codeAndMsg, withParameters: true);
}
