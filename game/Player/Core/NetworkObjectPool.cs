/*
 * Routes the room's requests by object name: player ids go to PlayerManager's pools, and other
 * names to the base pool.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Provides the objects that the room creates. Players come from their team's pool.</summary>
public sealed class NetworkObjectPool : Photon.NetworkObjectPool
{
    private static readonly Log _log = Log.GetLogger(nameof(NetworkObjectPool));

    private readonly HashSet<string> _playerIds = [];

    /// <summary>All players must exist already.</summary>
    public NetworkObjectPool()
    {
        // The ids are read only here, so an id added later would be handled by the base pool.
        foreach (var id in PlayerManager.Instance.GetIds())
        {
            PhotonNetwork.TemplateCache[id] = PlayerManager.Instance.PlayerTemplate.SceneObject;
            _playerIds.Add(id);
            _log.Debug($"Registered {id}");
        }
    }

    public override SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation) =>
        _playerIds.Contains(name)
            ? PlayerManager.Instance.TakeFromPool(name, position, rotation)
            : base.Instantiate(name, position, rotation);

    public override void Destroy(SceneObject sceneObject)
    {
        // The name is the only link to the player's pool, so it must still equal the id when the
        // object is destroyed.
        if (_playerIds.Contains(sceneObject.Name))
            PlayerManager.Instance.ReturnToPool(sceneObject);
        else
            base.Destroy(sceneObject);
    }
}
