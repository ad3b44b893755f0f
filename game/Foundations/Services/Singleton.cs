namespace Korvanth.Vashmere.Core;

/// <summary>A service that has to be created before it is used. Reading <see cref="Instance"/> never creates it.</summary>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class Singleton<T> : Component
    where T : Singleton<T>
{
    private static readonly PerApp<T?> _instance = new();

    public static bool HasInstance => _instance.Value != null;

    public static T Instance => HasInstance ? _instance.Value! : throw new InvalidOperationException($"{typeof(T).Name} not initialized");

    public static void Create()
    {
        if (HasInstance)
            throw new InvalidOperationException($"{typeof(T).Name} already initialized");
        _instance.Value = new SceneObject(typeof(T).Name).AddComponent<T>();
        _instance.Value.Initialize();
    }

    public static void EnsureCreated()
    {
        if (!HasInstance)
            Create();
    }

    /// <summary>Sets the new service up. One that must outlive its scene keeps its object here.</summary>
    protected abstract void Initialize();

    protected override void OnDestroyed() => _instance.Value = null;
}
