namespace Korvanth.Vashmere.Photon;

public enum ViewSynchronization
{
    Off,

    /// <summary>The current state is sent several times a second. Lost messages are not repeated.</summary>
    Unreliable,
}

/// <summary>Writes and reads the state of its object.</summary>
public interface IStreamed
{
    /// <summary>Writes or reads the state, depending on the stream. Both must use the same order of values.</summary>
    void OnSerializeStream(PhotonStream stream, PhotonMessageInfo info);
}

/// <summary>Whose remote calls of a method count.</summary>
public enum Caller
{
    /// <summary>The method itself decides by its arguments.</summary>
    Anybody,

    /// <summary>The player who owns the view, or the view that an argument names.</summary>
    Owner,
    Master,
}

/// <summary>
/// Marks a method that other clients can call. Its last parameter may be a <see cref="PhotonMessageInfo"/>. It can return a bool: false says
/// that the call does not count. All clients must come to the same result, so it may only depend on the arguments, the message info and
/// earlier calls.
/// </summary>
/// <param name="from">The calls of all others are ignored.</param>
/// <param name="of">With <see cref="Caller.Owner"/>: the parameter that contains the view id. Without it, it is the called view.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute(Caller from, string? of = null) : Attribute
{
    public Caller From => from;
    public string? Of => of;
}

/// <summary>Identifies its object on all clients of the room by one id.</summary>
[OnePerObject]
public sealed class PhotonView : Component
{
    /// <summary>The id, or 0 while the object is not networked.</summary>
    public int viewID { get; internal set; }

    /// <summary>The player who owns the object, or null if it belongs to the scene.</summary>
    public PhotonPlayer? owner { get; internal set; }

    /// <summary>Whether this client controls the object: it owns it, or it is the master client and nobody owns it.</summary>
    public bool isMine => viewID > 0 && PhotonNetwork.Client.IsMine(viewID);

    public object?[]? instantiationData { get; internal set; }

    /// <summary>The components with a state to send. Found when the first message needs them.</summary>
    internal IStreamed[] Streamed => _streamed ??= GetComponents<IStreamed>();

    private IStreamed[]? _streamed;

    internal void ForgetStreamed() => _streamed = null;

    [Field]
    public ViewSynchronization synchronization { get; set; } = ViewSynchronization.Off;

    /// <summary>
    /// Calls a method of this object's components on the target clients. All clients receive the calls in the same order.
    /// </summary>
    public void RPC(string methodName, PhotonTargets target, params object?[] arguments) =>
        PhotonNetwork.Client.Call(viewID, methodName, target, arguments);

    public static PhotonView? Find(int viewId) => PhotonNetwork.Host.ViewOf(viewId);
}
