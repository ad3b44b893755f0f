namespace Korvanth.Vashmere.Photon;

/// <summary>Provides networked objects and takes them back.</summary>
public interface INetworkObjectPool
{
    /// <summary>Returns null if the pool has no object with this name.</summary>
    SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation);

    void Destroy(SceneObject sceneObject);
}
