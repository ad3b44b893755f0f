/*
 * Carries out what the RoomClient asks for: it creates and destroys networked objects, passes on
 * calls and events, and reads and writes the streams of views. Incoming work starts in Receive,
 * which runs the client's Service; Send flushes what is to go out. The table _views links view ids
 * to objects and is changed by Create and Destroy, while the other methods look views up through
 * ViewOf.
 */
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Photon;

/// <summary>Connects the client's objects with the room service. It runs first and last in every frame.</summary>
internal sealed class RoomHost : IRoomHost, IFrameService
{
    private static readonly Log _log = Log.GetLogger(nameof(RoomHost));

    /// <summary>
    /// A key should match the viewID of its view, but a pooled object can be given another id.
    /// Create and Destroy therefore compare or remove ids before they trust an entry.
    /// </summary>
    private readonly Dictionary<int, PhotonView> _views = [];
    private readonly RemoteCalls _calls = new();

    public RoomClient Client { get; }
    public INetworkObjectPool? Pool { get; set; }
    public Dictionary<string, SceneObject> TemplateCache { get; } = [];
    public Dictionary<byte, HashSet<PhotonNetwork.EventCallback>> EventCallbacks { get; } = [];

    public RoomHost(App app)
    {
        // The ticket is a function, so it is read when the client asks for it and is null until
        // the player API is initialized.
        Client = new RoomClient(this, app.Clock)
        {
            Ticket = static () => ZenkPlayerApi.IsInitialized ? ZenkPlayerApi.Instance.Ticket : null,
        };
        app.Add(this);
        new SceneObject("PhotonHandler", typeof(GoodbyeAtQuit)).KeepAcrossScenes();
    }

    /// <summary>
    /// An entry whose view compares equal to null counts as missing, so callers have one case to
    /// test.
    /// </summary>
    public PhotonView? ViewOf(int viewId) => _views.TryGetValue(viewId, out var view) && view != null ? view : null;

    public SceneObject? ObjectOf(int viewId)
    {
        var view = ViewOf(viewId);
        return view == null ? null : view.SceneObject;
    }

    void IFrameService.Receive()
    {
        // What a player has missed happens all at once when the connection is back. The sounds would be a single noise.
        if (Client.isCatchingUp)
            Audio.Hush(Client.Service);
        else
            Client.Service();
    }

    void IFrameService.Send() => Client.Flush();

    /// <summary>
    /// An empty parameter array is passed on as null.
    /// </summary>
    void IRoomHost.Notify(PhotonNetworkingMessage code, object?[]? parameters) =>
        PhotonNetworkExtension.SendMonoMessageFast(code, parameters is [] ? null : parameters);

    bool IRoomHost.Event(byte code, object? content, int senderId) => PhotonNetwork.CallEvent(code, content, senderId);

    bool IRoomHost.Create(in ObjectCreation creation)
    {
        // Each service has only one object. If a player could create it, everybody else would lose it.
        var isOfRoom = creation.ViewId < PhotonNetwork.MaxViewIds;
        // Ids below MaxViewIds belong to the room. A service must have such an id, and any other
        // pooled object must not. With a limit of 1000, a service with id 5 is made and one with
        // id 1001 is refused. The test applies just to a NetworkObjectPool.
        var made = Pool is NetworkObjectPool pool && pool.IsService(creation.Name) != isOfRoom ? null : Make(creation);
        if (made == null)
        {
            _log.Error($"There is no object \"{creation.Name}\" that could be created for view {creation.ViewId}.");
            return false;
        }
        var view = made.GetComponent<PhotonView>();
        if (view == null)
            throw new InvalidOperationException($"{made} has no network view.");
        // The pool may return an object that still has an older view id. Forget that id.
        _views.Remove(view.viewID);
        (view.viewID, view.owner, view.instantiationData) = (creation.ViewId, creation.Owner, creation.Data);
        // Replaces an earlier entry under the same id.
        _views[creation.ViewId] = view;
        view.ForgetStreamed();
        // Comes after the view has its id, owner and data and is registered, because handlers such
        // as ScenePhotonBehavior read the instantiation data from the view.
        PhotonNetworkExtension.CallMethod(
            PhotonNetworkingMessage.OnNetworkInstantiate,
            [creation.Info],
            made.GetComponents<IRoomCallbacks>()
        );
        return true;
    }

    void IRoomHost.Destroy(int viewId)
    {
        // The entry is removed in any case, but the object is left alone if its view now has a
        // different id, because then it serves as another network object.
        if (!_views.Remove(viewId, out var view) || view == null || view.viewID != viewId)
            return;
        // The view keeps its identity while the object is destroyed or returned, and loses it
        // afterwards even if that throws.
        try
        {
            if (Pool != null)
                Pool.Destroy(view.SceneObject);
            else
                EngineObject.Destroy(view.SceneObject);
        }
        finally
        {
            (view.viewID, view.owner, view.instantiationData) = (0, null, null);
        }
    }

    bool IRoomHost.Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info)
    {
        var view = ViewOf(viewId);
        // A call to an unknown view returns true, so it is not treated like an invalid call.
        return view == null || _calls.Call(view, methodName, arguments, info);
    }

    bool IRoomHost.Write(int viewId, PhotonStream stream)
    {
        // False means that nothing was written, because the view is missing or its synchronization
        // is off.
        var view = ViewOf(viewId);
        if (view == null || view.synchronization == ViewSynchronization.Off)
            return false;
        var info = new PhotonMessageInfo
        {
            sender = Client.player,
            timestamp = Client.time,
            viewId = viewId,
        };
        foreach (var streamed in view.Streamed)
            streamed.OnSerializeStream(stream, info);
        return true;
    }

    void IRoomHost.Read(int viewId, PhotonStream stream, PhotonMessageInfo info)
    {
        var view = ViewOf(viewId);
        if (view == null)
            return;
        // The components read in the order of Streamed. The sender must have written them in the
        // same order, or the values would go to the wrong component.
        foreach (var streamed in view.Streamed)
            streamed.OnSerializeStream(stream, info);
    }

    private SceneObject? Make(in ObjectCreation creation)
    {
        if (Pool != null)
            return Pool.Instantiate(creation.Name, creation.Position, creation.Rotation);
        // The cache is asked first, and the assets are used when it has no usable template.
        if (!TemplateCache.TryGetValue(creation.Name, out var template) || template == null)
            template = Assets.Load<SceneObject>(creation.Name);
        if (template == null)
            return null;
        var copy = EngineObject.Clone(template);
        (copy.Transform.Position, copy.Transform.Rotation) = (creation.Position, creation.Rotation);
        // Comes after placing, so a copy of an inactive template becomes active in its final
        // position.
        copy.SetActive(true);
        return copy;
    }

    /// <summary>Leaves the room when the game is closed, so that the others don't wait for this player to reconnect.</summary>
    private sealed class GoodbyeAtQuit : Component
    {
        protected override void OnQuit()
        {
            // Disconnects before the embedded rooms close, so that a room among them is left while
            // it is still open.
            PhotonNetwork.Disconnect();
            EmbeddedRooms.Close();
        }
    }
}
