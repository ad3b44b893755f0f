namespace Korvanth.Vashmere.Photon;

public sealed class AsyncLeaveRoom : AsyncOperation<AsyncLeaveRoom>
{
    /// <summary>Leaves the room. Does nothing if the player is not in one.</summary>
    public async Task LeaveRoom(bool forGood)
    {
        if (PhotonNetwork.LeaveRoom(becomeInactive: !forGood))
            await WaitForResult().AsTask();
        else
            Succeed();
        Done();
    }

    public override void OnLeftRoom() => Log.Debug("OnLeftRoom");

    public override void OnConnectedToMaster() => Succeed();

    public override void OnConnectionFail(DisconnectCause cause) => Fail(cause);
}
