/*
 * Completes when the master server or the lobby is reached, whichever is reported first, and fails
 * with the cause if the service can't be reached; a request refused at once throws a
 * PhotonStateException.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncConnect : AsyncOperation<AsyncConnect>
{
    public Task ConnectUsingSettings(string gameVersion) =>
        Run(PhotonNetwork.ConnectUsingSettings(gameVersion), Refused("ConnectUsingSettings"));

    public Task Connect(string masterServerAddress, int port, string appId, string gameVersion) =>
        Run(PhotonNetwork.ConnectToMaster(masterServerAddress, port, appId, gameVersion), Refused("Connect"));

    public override void OnConnectedToMaster() => Succeed();

    public override void OnJoinedLobby() => Succeed();

    public override void OnFailedToConnectToService(DisconnectCause cause) => Fail(cause);
}
