namespace Korvanth.Vashmere.Player;

/// <summary>Where the objects of a match come from when the room creates them: players out of their sides' pools, services as everywhere.</summary>
public sealed class NetworkObjectPool : Photon.NetworkObjectPool
{
    private static readonly Log _log = Log.GetLogger(typeof(NetworkObjectPool));

    private readonly HashSet<string> _playerIds = [];

    /// <summary>All players must have been built.</summary>
    public NetworkObjectPool()
    {
        foreach (var id in PlayerManager.Instance.GetIds())
        {
            PhotonNetwork.TemplateCache[id] = PlayerManager.Instance.PlayerTemplate.SceneObject;
            _playerIds.Add(id);
            _log.DebugFormat("Registered {0}", id);
        }
    }

    public override SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation) =>
        _playerIds.Contains(name)
            ? PlayerManager.Instance.TakeFromPool(name, position, rotation)
            : base.Instantiate(name, position, rotation);

    public override void Destroy(SceneObject sceneObject)
    {
        if (_playerIds.Contains(sceneObject.Name))
            PlayerManager.Instance.ReturnToPool(sceneObject);
        else
            base.Destroy(sceneObject);
    }
}
