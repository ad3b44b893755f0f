/*
 * Connects again and returns to the lost room in one request; a refusal at once becomes a
 * ReconnectException, which makes PhotonAsync.FindWayBack stop trying.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncReconnectAndRejoin : AsyncEntering<AsyncReconnectAndRejoin>
{
    public Task ReconnectAndRejoin(bool isMessageQueueRunning)
    {
        _isMessageQueueRunning = isMessageQueueRunning;
        return Run(PhotonNetwork.ReconnectAndRejoin(), static () => new ReconnectException());
    }

    public override void OnJoinRoomFailed(object[] codeAndMsg) => FailToJoin(codeAndMsg, withParameters: false);

    public override void OnFailedToConnectToService(DisconnectCause cause) => Fail(cause);
}
