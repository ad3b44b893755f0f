namespace Korvanth.Vashmere.Core;

/// <summary>A service that is created on first use, and destroyed with its scene by default.</summary>
/// <typeparam name="T">The class of the service.</typeparam>
public abstract class LazySingleton<T> : Component
    where T : LazySingleton<T>
{
    private static readonly PerApp<T?> _instance = new();

    public static bool HasInstance => _instance.Value != null;

    public static T Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = new SceneObject(typeof(T).Name).AddComponent<T>();
            return _instance.Value!;
        }
    }

    protected override void OnDestroyed() => _instance.Value = null;
}
