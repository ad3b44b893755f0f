namespace Korvanth.Vashmere.Photon;

/// <summary>
/// A pool of match services, of which every client has one. They are created when the match begins, and returned whenever the room creates
/// them.
/// </summary>
public class NetworkObjectPool : INetworkObjectPool
{
    private readonly Dictionary<string, (SceneObject Object, IPooledSceneObject Pooled)> _singletons = [];

    public T RegisterSingleton<T>()
        where T : Component, IPooledSceneObject
    {
        var name = typeof(T).Name;
        var made = new SceneObject(name, typeof(PhotonView), typeof(T));
        var pooled = made.GetRequireComponent<IPooledSceneObject>();
        _singletons.Add(name, (made, pooled));
        PhotonNetwork.TemplateCache[name] = made;
        pooled.Hide();
        return made.GetRequireComponent<T>();
    }

    public virtual SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation)
    {
        if (!_singletons.TryGetValue(name, out var singleton))
            return null;
        // Another master client replaces the service that this one has created a moment ago.
        if (singleton.Object.GetComponent<PhotonView>()!.viewID > 0)
            singleton.Pooled.Deactivate();
        singleton.Pooled.Show();
        return singleton.Object;
    }

    public virtual void Destroy(SceneObject sceneObject)
    {
        if (_singletons.TryGetValue(sceneObject.Name, out var singleton))
            singleton.Pooled.Deactivate();
    }

    /// <summary>Whether objects of this name belong to the room. All others belong to players.</summary>
    public bool IsService(string name) => _singletons.ContainsKey(name);

    public void ClearTemplateCache() => PhotonNetwork.TemplateCache.Clear();
}
