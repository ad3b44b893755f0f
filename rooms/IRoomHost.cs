namespace Korvanth.Rooms;

/// <summary>The game, as <see cref="RoomClient"/> uses it. All calls happen on the thread that updates the client.</summary>
public interface IRoomHost
{
    void Notify(PhotonNetworkingMessage code, object?[]? parameters);

    /// <summary>Returns false if nobody has registered this event code.</summary>
    bool Event(byte code, object? content, int senderId);

    /// <summary>Creates the object of a view or takes it from a pool. Returns false if there is no object with this name.</summary>
    bool Create(in ObjectCreation creation);

    /// <summary>Releases the object of a view. Does nothing if there is none, or if it belongs to another view by now.</summary>
    void Destroy(int viewId);

    /// <summary>Returns false if the call does not count. Then players who join later will not receive it either.</summary>
    bool Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info);

    /// <summary>Writes the state of an own view. Returns false if it sends nothing.</summary>
    bool Write(int viewId, PhotonStream stream);

    void Read(int viewId, PhotonStream stream, PhotonMessageInfo info);
}

/// <param name="Owner">Null for objects of the scene.</param>
/// <param name="Info">Sender, time and view id, for the components of the new object.</param>
public readonly record struct ObjectCreation(
    string Name,
    Vector3 Position,
    Quaternion Rotation,
    byte Group,
    object?[]? Data,
    PhotonPlayer? Owner,
    PhotonMessageInfo Info
)
{
    public int ViewId => Info.viewId;
}
