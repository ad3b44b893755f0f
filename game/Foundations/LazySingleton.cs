namespace Korvanth.Vashmere.Core;

/// <summary>A service that is created on first use. It is destroyed with its scene unless it opts out.</summary>
/// <typeparam name="T">The derived class.</typeparam>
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
