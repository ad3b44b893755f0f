namespace Korvanth.Vashmere.Photon;

public sealed class AsyncDisconnect : AsyncOperation<AsyncDisconnect>
{
    private const int GraceMs = 2000;

    public async Task Disconnect()
    {
        Log.Debug("Disconnect");
        if (PhotonNetwork.connectionState == ConnectionState.Disconnected)
            Succeed();
        else
        {
            PhotonNetwork.isMessageQueueRunning = true;
            PhotonNetwork.Disconnect();
            await WaitForResult().AsTask();
        }
        await SafeDone();
    }

    public override void OnDisconnectedFromService() => Succeed();

    private async Task SafeDone()
    {
        if (PhotonNetwork.peerState != PeerState.Disconnected)
        {
            Log.Debug("Invalid state, try fix it!");
            await Task.Delay(TimeSpan.FromMilliseconds(GraceMs), App.Current.Clock);
        }
        Done();
    }
}
