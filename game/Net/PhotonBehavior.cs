namespace Korvanth.Vashmere.Common;

/// <summary>A component of a networked object.</summary>
public abstract class PhotonBehavior : RoomCallbacks
{
    public PhotonView GetNetworkView() => this.GetRequireComponent<PhotonView>();

    /// <summary>The number of the player who owns a view, or 0 if it belongs to the scene.</summary>
    public static int GetOwnerId(int viewId) => viewId / PhotonNetwork.MaxViewIds;

    public static bool IsLocalSender(PhotonMessageInfo info) => info.sender is { IsLocal: true };
}
