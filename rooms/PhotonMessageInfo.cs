namespace Korvanth.Rooms;

/// <summary>Where a call, a stream item or an object came from.</summary>
public struct PhotonMessageInfo
{
    /// <summary>Also set for players who have left since. Null for messages of the server.</summary>
    public PhotonPlayer? sender;

    /// <summary>The room time at which the server passed the item on: equal on all clients.</summary>
    public double timestamp;

    public int viewId;

    /// <summary>The item happened before this client joined.</summary>
    public bool replayed;
}
