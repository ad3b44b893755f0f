namespace Korvanth.Vashmere.Core;

/// <summary>A service that is created on first use and receives the callbacks of the room service.</summary>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class PunSingleton<T> : RoomCallbacks
    where T : RoomCallbacks
{
    private static readonly PerApp<T?> _instance = new();

    public static T Instance
    {
        get
        {
            if (_instance.Value == null)
            {
                _instance.Value = new SceneObject(typeof(T).Name).AddComponent<T>();
                PhotonNetworkExtension.MessageListeners.Add(_instance.Value);
            }
            return _instance.Value!;
        }
    }

    protected override void OnDestroyed()
    {
        if (_instance.Value != null)
            PhotonNetworkExtension.MessageListeners.Remove(_instance.Value);
        _instance.Value = null;
    }
}
