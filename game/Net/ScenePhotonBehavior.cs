namespace Korvanth.Vashmere.Common;

/// <summary>
/// A service of which every match has exactly one. The master client creates it, and all clients find it in <see cref="Instance"/>.
/// </summary>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class ScenePhotonBehavior<T> : PhotonBehavior, IPooledSceneObject
    where T : ScenePhotonBehavior<T>
{
    private static readonly Log _log = Log.GetLogger(typeof(T));
    private static readonly PerApp<T?> _instance = new();
    private static readonly PerApp<Action?> _instantiated = new();

    /// <summary>Raised when an instance has been created. The handlers are removed when the object returns to its pool.</summary>
    public static event Action? Instantiated
    {
        add => _instantiated.Value += value;
        remove => _instantiated.Value -= value;
    }

    public static T Instance =>
        _instance.Value != null ? _instance.Value : throw new InvalidOperationException($"{typeof(T)} not initialized");

    public static bool IsNetworkReady => _instance.Value != null && _instance.Value.GetNetworkView().viewID > 0;

    /// <summary>
    /// Completes when the room has the service. The master client creates it, the others wait for it. An instance from another room does
    /// not count.
    /// </summary>
    public static IEnumerator Spawn()
    {
        yield return Spawn(null);
    }

    /// <param name="data">Passed to <see cref="OnInstantiated"/> on every client.</param>
    public static IEnumerator Spawn(object[]? data)
    {
        while (!IsNetworkReady)
        {
            if (PhotonNetwork.isMasterClient)
                Create(data);
            yield return null;
        }
    }

    /// <summary>Replaces the service with a new one on all clients. Only the master client can do that.</summary>
    public void Respawn()
    {
        if (!PhotonNetwork.isMasterClient)
            throw new InvalidOperationException("Are you MasterClient?");
        var data = GetNetworkView().instantiationData;
        PhotonNetwork.Destroy(SceneObject);
        Create((object[]?)data);
    }

    protected ST LoadSettings<ST>()
        where ST : DataAsset => ResourceLoader.Load<ST>($"Settings/{typeof(T).Name}Settings");

    public virtual void Hide() => SceneObject.SetActive(false);

    public virtual void Show() => SceneObject.SetActive(true);

    protected virtual void OnInstantiated(object[]? instantiationData) { }

    public virtual void Deactivate()
    {
        SceneObject.SetActive(false);
        _instantiated.Value = null;
    }

    public override void OnNetworkInstantiate(PhotonMessageInfo info)
    {
        _log.Info($"OnPhotonInstantiate {typeof(T)}");
        _instance.Value = (T)this;
        OnInstantiated((object[]?)GetNetworkView().instantiationData);
        _instantiated.Value?.Invoke();
    }

    protected override void OnDestroyed()
    {
        // A new instance may already have replaced this one.
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    private static void Create(object[]? data)
    {
        var made = PhotonNetwork.InstantiateSceneObject(typeof(T).Name, Vector3.Zero, Quaternion.Identity, 0, data);
        if (made == null)
            throw new InvalidOperationException($"There is no object {typeof(T).Name} to create for the room.");
        made.GetRequireComponent<T>();
    }
}
