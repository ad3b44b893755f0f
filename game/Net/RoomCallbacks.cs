/*
 * Lets a derived class override just the callbacks it needs. PunSingleton and AsyncOperation
 * register their objects when they create them and remove them in OnDestroyed.
 * OnNetworkInstantiate takes another way: RoomHost has it called on the components of the object
 * just created, so it needs no registration.
 */
namespace Korvanth.Vashmere.Photon;

/// <summary>
/// A component with one empty method for each callback of the room service. It must add itself to <see
/// cref="PhotonNetworkExtension.MessageListeners"/> and remove itself again.
/// </summary>
public abstract class RoomCallbacks : Component, IRoomCallbacks
{
    public virtual void OnConnectedToService() { }

    public virtual void OnLeftRoom() { }

    public virtual void OnMasterClientSwitched(PhotonPlayer newMasterClient) { }

    /// <summary>
    /// AsyncCreateRoom casts index 0 to a short code and index 1 to the text, so the element types
    /// matter.
    /// </summary>
    public virtual void OnCreateRoomFailed(object[] codeAndMsg) { }

    /// <summary>
    /// Has the code and text at index 0 and 1. AsyncJoinRoom and AsyncRejoinRoom also read a
    /// dictionary at index 2.
    /// </summary>
    public virtual void OnJoinRoomFailed(object[] codeAndMsg) { }

    public virtual void OnCreatedRoom() { }

    public virtual void OnJoinedLobby() { }

    public virtual void OnLeftLobby() { }

    public virtual void OnDisconnectedFromService() { }

    public virtual void OnConnectionFail(DisconnectCause cause) { }

    public virtual void OnFailedToConnectToService(DisconnectCause cause) { }

    public virtual void OnReceivedRoomListUpdate() { }

    public virtual void OnJoinedRoom() { }

    public virtual void OnPlayerConnected(PhotonPlayer newPlayer) { }

    public virtual void OnPlayerDisconnected(PhotonPlayer otherPlayer) { }

    public virtual void OnRandomJoinFailed(object[] codeAndMsg) { }

    /// <summary>
    /// Ends the wait of AsyncLeaveRoom as well as AsyncConnect, since a player who leaves a room
    /// goes back to the master server.
    /// </summary>
    public virtual void OnConnectedToMaster() { }

    /// <summary>Called when this component's object has been created over the network.</summary>
    public virtual void OnNetworkInstantiate(PhotonMessageInfo info) { }

    public virtual void OnMaxCcuReached() { }

    public virtual void OnCustomRoomPropertiesChanged(Hashtable propertiesThatChanged) { }

    public virtual void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps) { }

    public virtual void OnUpdatedFriendList() { }

    public virtual void OnCustomAuthenticationFailed(string? debugMessage) { }

    public virtual void OnCustomAuthenticationResponse(Dictionary<string, object> data) { }

    public virtual void OnWebRpcResponse(object? response) { }

    public virtual void OnOwnershipRequest(object[] viewAndPlayer) { }

    public virtual void OnLobbyStatisticsUpdate() { }

    public virtual void OnPlayerActivityChanged(PhotonPlayer otherPlayer) { }

    public virtual void OnOwnershipTransfered(object[] viewAndPlayers) { }
}
