namespace Korvanth.Vashmere.Photon;

public enum ViewSynchronization
{
    Off,

    /// <summary>Sends the latest state several times a second. Lost messages are not repeated.</summary>
    Unreliable,
}

/// <summary>Writes and reads the state of its object as a stream of values.</summary>
public interface IStreamed
{
    /// <summary>Values must be read in the order in which they were written.</summary>
    void OnSerializeStream(PhotonStream stream, PhotonMessageInfo info);
}

/// <summary>Marks the methods that other clients can call. The last parameter may be a <see cref="PhotonMessageInfo"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute : Attribute;

/// <summary>Gives an object an id that all clients of the room share.</summary>
[OnePerObject]
public sealed class PhotonView : Component
{
    /// <summary>0 while the object is not used in a room.</summary>
    public int viewID { get; internal set; }

    /// <summary>Null for objects that belong to the scene.</summary>
    public PhotonPlayer? owner { get; internal set; }

    /// <summary>This client owns the object, or is the master client and nobody owns it.</summary>
    public bool isMine => viewID > 0 && PhotonNetwork.Client.IsMine(viewID);

    public object?[]? instantiationData { get; internal set; }

    [Field]
    public ViewSynchronization synchronization { get; set; } = ViewSynchronization.Off;

    /// <summary>Calls a method of this object on every client, also on this one, in the same order everywhere.</summary>
    public void RPC(string methodName, PhotonTargets target, params object?[] arguments) =>
        PhotonNetwork.Client.Call(viewID, methodName, target, arguments);

    public static PhotonView? Find(int viewId) => PhotonNetwork.Host.ViewOf(viewId);
}
