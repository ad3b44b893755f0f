namespace Korvanth.Rooms;

/// <summary>The origin of a remote call, a stream item or an object.</summary>
public struct PhotonMessageInfo
{
    /// <summary>Also set if the player has left since. Null for messages of the server.</summary>
    public PhotonPlayer? sender;

    /// <summary>The time on the room's clock when the server forwarded the message. The same on all clients.</summary>
    public double timestamp;

    public int viewId;

    /// <summary>The message was sent before this client joined.</summary>
    public bool replayed;
}
