/*
 * Joins a room by name; a later refusal also carries the third callback element as the Parameters
 * of the exception.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncJoinRoom : AsyncEntering<AsyncJoinRoom>
{
    public Task JoinRoom(string roomName, string[]? expectedUsers, bool isMessageQueueRunning)
    {
        _isMessageQueueRunning = isMessageQueueRunning;
        return Run(PhotonNetwork.JoinRoom(roomName, expectedUsers), Refused("JoinRoom"));
    }

    public override void OnJoinRoomFailed(object[] codeAndMsg) => FailToJoin(codeAndMsg, withParameters: true);
}
