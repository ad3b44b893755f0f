namespace Korvanth.Vashmere.Photon;

public enum ViewSynchronization
{
    Off,

    /// <summary>The newest state goes out several times a second; what gets lost is not repeated.</summary>
    Unreliable,
}

/// <summary>Writes and reads the state of its object as a stream of small items.</summary>
public interface IStreamed
{
    /// <summary>Values are read in the order in which they were written.</summary>
    void OnSerializeStream(PhotonStream stream, PhotonMessageInfo info);
}

/// <summary>The only methods that others can call over the network. The last parameter may be a <see cref="PhotonMessageInfo"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute : Attribute;

/// <summary>Makes its object known to all clients of the room under one id.</summary>
[OnePerObject]
public sealed class PhotonView : Component
{
    /// <summary>0 while the object is not in use over the network.</summary>
    public int viewID { get; internal set; }

    /// <summary>Null for objects of the scene.</summary>
    public PhotonPlayer? owner { get; internal set; }

    /// <summary>This client speaks for it: it owns it, or is the master and nobody owns it.</summary>
    public bool isMine => viewID > 0 && PhotonNetwork.Client.IsMine(viewID);

    public object?[]? instantiationData { get; internal set; }

    [Field]
    public ViewSynchronization synchronization { get; set; } = ViewSynchronization.Off;

    /// <summary>Calls a method of a component beside this view on every client, this one included, in the room's one order.</summary>
    public void RPC(string methodName, PhotonTargets target, params object?[] arguments) =>
        PhotonNetwork.Client.Call(viewID, methodName, target, arguments);

    public static PhotonView? Find(int viewId) => PhotonNetwork.Host.ViewOf(viewId);
}
