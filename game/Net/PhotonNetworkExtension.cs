/*
 * Turns a message code with loosely typed parameters into the matching typed method call on each
 * listener. SendMonoMessageFast copies the shared listener set and hands it to CallMethod, which
 * reduces the parameters to one argument and calls the listeners one after another. Call then
 * picks the method by the code and casts the argument to what that method takes. Each of these
 * calls runs inside Safe, so a listener that throws, or an argument of the wrong type, ends up in
 * the log and the remaining listeners still get the message.
 */
namespace Korvanth.Vashmere.Photon;

/// <summary>Passes the callbacks of the room service to all listeners.</summary>
public static class PhotonNetworkExtension
{
    private static readonly Log _log = Log.GetLogger(nameof(PhotonNetworkExtension));
    /// <summary>
    /// A set, so a listener that adds itself twice is still called once per message.
    /// </summary>
    private static readonly PerApp<HashSet<IRoomCallbacks>> _listeners = new(() => []);

    /// <summary>The listeners. Each one adds and removes itself.</summary>
    public static HashSet<IRoomCallbacks> MessageListeners => _listeners.Value;

    /// <summary>
    /// Calls all listeners that exist when the call begins. Listeners that are added meanwhile are called for the next message; removed
    /// ones are still called for this one.
    /// </summary>
    public static void SendMonoMessageFast(PhotonNetworkingMessage methodString, object?[]? parameters) =>
        CallMethod(methodString, parameters, MessageListeners.ToArray());

    /// <summary>
    /// Enumerates the listeners while they run, so a caller that passes a live collection must
    /// expect trouble if a listener changes it; SendMonoMessageFast passes an array for that
    /// reason.
    /// </summary>
    public static void CallMethod(PhotonNetworkingMessage methodString, object?[]? parameters, IEnumerable<IRoomCallbacks> listeners)
    {
        // A single parameter is unwrapped, and anything else stays as it is: [player] becomes
        // player, while [code, text] remains an array that the object[] cases can cast. To give
        // such a case an array with one element, wrap it in another array, or only the bare
        // element arrives.
        var argument = parameters is [var only] ? only : parameters;
        // Safe wraps each call rather than the loop, because one exception would otherwise skip
        // all later listeners.
        foreach (var listener in listeners)
            Safe(() => Call(listener, methodString, argument));
    }

    /// <summary>Runs an action and logs its exception, if there is one.</summary>
    public static void Safe(Action action)
    {
        try
        {
            action();
        }
        catch (Exception failure)
        {
            // The exception is not rethrown, so the caller cannot tell that a listener failed.
            _log.Error(failure);
        }
    }

    /// <summary>
    /// The casts state which argument each code requires. A wrong type throws here, before the
    /// listener is entered, and is logged once per listener. The null-forgiving operator checks
    /// nothing: a null passes through a cast to a class and reaches the listener.
    /// </summary>
    private static void Call(IRoomCallbacks to, PhotonNetworkingMessage code, object? argument)
    {
        switch (code)
        {
            case PhotonNetworkingMessage.OnConnectedToService:
                to.OnConnectedToService();
                break;
            case PhotonNetworkingMessage.OnLeftRoom:
                to.OnLeftRoom();
                break;
            case PhotonNetworkingMessage.OnMasterClientSwitched:
                to.OnMasterClientSwitched((PhotonPlayer)argument!);
                break;
            case PhotonNetworkingMessage.OnCreateRoomFailed:
                to.OnCreateRoomFailed((object[])argument!);
                break;
            case PhotonNetworkingMessage.OnJoinRoomFailed:
                to.OnJoinRoomFailed((object[])argument!);
                break;
            case PhotonNetworkingMessage.OnCreatedRoom:
                to.OnCreatedRoom();
                break;
            case PhotonNetworkingMessage.OnJoinedLobby:
                to.OnJoinedLobby();
                break;
            case PhotonNetworkingMessage.OnLeftLobby:
                to.OnLeftLobby();
                break;
            case PhotonNetworkingMessage.OnDisconnectedFromService:
                to.OnDisconnectedFromService();
                break;
            case PhotonNetworkingMessage.OnConnectionFail:
                // Unboxing to an enum, unlike a cast to a class, throws on null, so a cause must
                // be given.
                to.OnConnectionFail((DisconnectCause)argument!);
                break;
            case PhotonNetworkingMessage.OnFailedToConnectToService:
                to.OnFailedToConnectToService((DisconnectCause)argument!);
                break;
            case PhotonNetworkingMessage.OnReceivedRoomListUpdate:
                to.OnReceivedRoomListUpdate();
                break;
            case PhotonNetworkingMessage.OnJoinedRoom:
                to.OnJoinedRoom();
                break;
            case PhotonNetworkingMessage.OnPlayerConnected:
                to.OnPlayerConnected((PhotonPlayer)argument!);
                break;
            case PhotonNetworkingMessage.OnPlayerDisconnected:
                to.OnPlayerDisconnected((PhotonPlayer)argument!);
                break;
            case PhotonNetworkingMessage.OnRandomJoinFailed:
                to.OnRandomJoinFailed((object[])argument!);
                break;
            case PhotonNetworkingMessage.OnConnectedToMaster:
                to.OnConnectedToMaster();
                break;
            case PhotonNetworkingMessage.OnPhotonSerializeView:
                _log.Error("PhotonNetworkingMessage.OnPhotonSerializeView unsupported");
                break;
            case PhotonNetworkingMessage.OnNetworkInstantiate:
                to.OnNetworkInstantiate((PhotonMessageInfo)argument!);
                break;
            case PhotonNetworkingMessage.OnMaxCcuReached:
                to.OnMaxCcuReached();
                break;
            case PhotonNetworkingMessage.OnCustomRoomPropertiesChanged:
                to.OnCustomRoomPropertiesChanged((Hashtable)argument!);
                break;
            case PhotonNetworkingMessage.OnPhotonPlayerPropertiesChanged:
                to.OnPlayerPropertiesChanged((object[])argument!);
                break;
            case PhotonNetworkingMessage.OnUpdatedFriendList:
                to.OnUpdatedFriendList();
                break;
            case PhotonNetworkingMessage.OnCustomAuthenticationFailed:
                // Anything that is not a string reaches the listener as null instead of throwing.
                to.OnCustomAuthenticationFailed(argument as string);
                break;
            case PhotonNetworkingMessage.OnCustomAuthenticationResponse:
                to.OnCustomAuthenticationResponse((Dictionary<string, object>)argument!);
                break;
            case PhotonNetworkingMessage.OnWebRpcResponse:
                // Passed on without a cast, so the listener gets the bare value for one parameter
                // and the array for several.
                to.OnWebRpcResponse(argument);
                break;
            case PhotonNetworkingMessage.OnOwnershipRequest:
                to.OnOwnershipRequest((object[])argument!);
                break;
            case PhotonNetworkingMessage.OnLobbyStatisticsUpdate:
                to.OnLobbyStatisticsUpdate();
                break;
            case PhotonNetworkingMessage.OnPlayerActivityChanged:
                to.OnPlayerActivityChanged((PhotonPlayer)argument!);
                break;
            case PhotonNetworkingMessage.OnOwnershipTransfered:
                to.OnOwnershipTransfered((object[])argument!);
                break;
            default:
                // Logs instead of throwing, once for each listener. A new code needs its own case
                // above to reach anyone.
                _log.Error($"Unsupported {code}");
                break;
        }
    }
}
