namespace Korvanth.Vashmere.Common;

/// <summary>A component of an object that all clients of the room know.</summary>
public abstract class PhotonBehavior : RoomCallbacks
{
    public PhotonView GetNetworkView() => this.GetRequireComponent<PhotonView>();

    /// <summary>0 for objects that belong to the scene.</summary>
    public static int GetOwnerId(int viewId) => viewId / PhotonNetwork.MaxViewIds;

    public static bool IsLocalSender(PhotonMessageInfo info) => info.sender is { IsLocal: true };
}
