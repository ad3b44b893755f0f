/*
 * Ends the connection through Disconnect or HangUp and completes when the service reports it, or
 * at once if there is no connection.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncDisconnect : AsyncOperation<AsyncDisconnect>
{
    private const int GraceMs = 2000;

    public Task Disconnect() => End(PhotonNetwork.Disconnect);

    /// <inheritdoc cref="RoomClient.HangUp"/>
    public Task HangUp() => End(PhotonNetwork.HangUp);

    private async Task End(Func<bool> disconnect)
    {
        Log.Debug("Disconnect");
        // Lets held-back messages through again, so that a stopped queue does not delay the end.
        if (PhotonNetwork.connectionState != ConnectionState.Disconnected)
            PhotonNetwork.isMessageQueueRunning = true;
        disconnect();
        // Without a connection no callback would come to end the wait.
        if (PhotonNetwork.connectionState == ConnectionState.Disconnected)
            Succeed();
        else
            await WaitForResult().AsTask();
        await SafeDone();
    }

    public override void OnDisconnectedFromService() => Succeed();

    private async Task SafeDone()
    {
        // The peer may lag behind the connection state, so it gets one pause of 2 seconds.
        if (PhotonNetwork.peerState != PeerState.Disconnected)
        {
            Log.Debug("Invalid state, try fix it!");
            await Task.Delay(TimeSpan.FromMilliseconds(GraceMs), App.Current.Clock);
        }
        Done();
    }
}
