/*
 * Creates a room and completes once the player has joined it, or fails with the server's code and
 * text or the cause of a lost connection.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncCreateRoom : AsyncOperation<AsyncCreateRoom>
{
    public Task CreateRoom(string? roomName, RoomOptions? roomOptions, TypedLobby? typedLobby, string[]? expectedUsers) =>
        Run(PhotonNetwork.CreateRoom(roomName, roomOptions, typedLobby, expectedUsers), Refused("CreateRoom"));

    /// <summary>
    /// Does not end the wait, because the creator is not inside until OnJoinedRoom.
    /// </summary>
    public override void OnCreatedRoom() => Log.Debug("OnCreatedRoom");

    public override void OnJoinedRoom() => Succeed();

    public override void OnCreateRoomFailed(object[] codeAndMsg) =>
        Result = new AsyncResult(new PhotonCreateRoomException((short)codeAndMsg[0], (string)codeAndMsg[1]));

    public override void OnConnectionFail(DisconnectCause cause) => Fail(cause);
}
