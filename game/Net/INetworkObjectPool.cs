namespace Korvanth.Vashmere.Photon;

/// <summary>A pool of networked objects.</summary>
public interface INetworkObjectPool
{
    /// <summary>Returns null if the pool has no object with this name.</summary>
    SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation);

    void Destroy(SceneObject sceneObject);
}
