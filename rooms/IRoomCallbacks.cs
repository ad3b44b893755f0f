namespace Korvanth.Rooms;

/// <summary>Receives messages about the connection and the room. <see cref="PhotonNetworkingMessage"/> contains their codes.</summary>
public interface IRoomCallbacks
{
    void OnConnectedToService();
    void OnLeftRoom();
    void OnMasterClientSwitched(PhotonPlayer newMasterClient);

    /// <param name="codeAndMsg">A 16-bit code and a text.</param>
    void OnCreateRoomFailed(object[] codeAndMsg);

    /// <param name="codeAndMsg">A 16-bit code, a text and a dictionary from byte to value.</param>
    void OnJoinRoomFailed(object[] codeAndMsg);
    void OnCreatedRoom();
    void OnJoinedLobby();
    void OnLeftLobby();
    void OnDisconnectedFromService();
    void OnConnectionFail(DisconnectCause cause);
    void OnFailedToConnectToService(DisconnectCause cause);
    void OnReceivedRoomListUpdate();
    void OnJoinedRoom();
    void OnPlayerConnected(PhotonPlayer newPlayer);
    void OnPlayerDisconnected(PhotonPlayer otherPlayer);

    /// <param name="codeAndMsg">A 16-bit code and a text.</param>
    void OnRandomJoinFailed(object[] codeAndMsg);
    void OnConnectedToMaster();
    void OnNetworkInstantiate(PhotonMessageInfo info);
    void OnMaxCcuReached();
    void OnCustomRoomPropertiesChanged(Hashtable propertiesThatChanged);

    /// <param name="playerAndUpdatedProps">The player and the table of what changed.</param>
    void OnPlayerPropertiesChanged(object[] playerAndUpdatedProps);
    void OnUpdatedFriendList();
    void OnCustomAuthenticationFailed(string? debugMessage);
    void OnCustomAuthenticationResponse(Dictionary<string, object> data);
    void OnWebRpcResponse(object? response);

    /// <param name="viewAndPlayer">The view and the player who requests it.</param>
    void OnOwnershipRequest(object[] viewAndPlayer);
    void OnLobbyStatisticsUpdate();
    void OnPlayerActivityChanged(PhotonPlayer otherPlayer);

    /// <param name="viewAndPlayers">The view and its players.</param>
    void OnOwnershipTransfered(object[] viewAndPlayers);
}
