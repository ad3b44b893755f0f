namespace Korvanth.Rooms;

/// <summary>The game as <see cref="RoomClient"/> sees it. All calls come on the thread that serves the client.</summary>
public interface IRoomHost
{
    void Notify(PhotonNetworkingMessage code, object?[]? parameters);

    /// <summary>Answers whether anybody knows events of this code.</summary>
    bool Event(byte code, object? content, int senderId);

    /// <summary>Creates the object of a view, or takes it from a pool. Returns false if there is none of that name.</summary>
    bool Create(in ObjectCreation creation);

    /// <summary>Gives the object of a view back. A view that has none, or whose object serves another view by now, is passed over.</summary>
    void Destroy(int viewId);

    void Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info);

    /// <summary>Writes the state of an own view; false when it sends none.</summary>
    bool Write(int viewId, PhotonStream stream);

    void Read(int viewId, PhotonStream stream, PhotonMessageInfo info);
}

/// <param name="Owner">Null for objects of the scene.</param>
/// <param name="Info">Sender, time and view id, as the new object's components get them.</param>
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
