namespace Korvanth.Rooms;

/// <summary>The origin of a remote call, a stream item or an object.</summary>
public struct PhotonMessageInfo
{
    /// <summary>Also set if the player has left since. Null for messages of the server.</summary>
    public PhotonPlayer? sender;

    /// <summary>The time on the room's clock when the server forwarded the message. The same on all clients.</summary>
    public double timestamp;

    public int viewId;

    /// <summary>The sender was the master client when the server forwarded the message.</summary>
    public bool isFromMaster;

    /// <summary>
    /// The last position of the sender's character when the server forwarded the remote call. It is the same on all clients. Null if the
    /// sender has not had a character.
    /// </summary>
    public Vector3? place;

    /// <summary>
    /// The sender's team when the server forwarded the remote call, as the number in their property. It is the same on all clients, also if
    /// the team changes at that moment. 0 if the sender had none.
    /// </summary>
    public byte team;

    /// <summary>
    /// When the sender of the remote call had last heard from the server, on the room's clock. What they knew of the others was as old.
    /// </summary>
    public double seenAt;

    /// <summary>The message was sent before this client joined.</summary>
    public bool replayed;
}
