/*
 * Loads screens by scene name and hands out their components, leaving both to a ScreenLoader that
 * it adds to itself. OnCreated first moves this object under the scene's Canvas, so the canvas
 * must exist before the loader is created.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>The loader for screens of the current scene. It ends with the scene.</summary>
public sealed class PrefabLoader : LazySingleton<PrefabLoader>
{
    private static readonly Log _log = Log.GetLogger(nameof(PrefabLoader));

    private ScreenLoader _screens = null!;

    protected override void OnCreated()
    {
        var canvas = SceneObject.Find("Canvas");
        if (canvas == null)
            throw new InvalidOperationException("The scene has no active object named \"Canvas\" to keep screens under.");
        Transform.SetParent(canvas.GetRequireComponent<Canvas>().Transform, keepWorld: false);
        Transform.SetFirst();
        _screens = AddComponent<ScreenLoader>();
    }

    /// <inheritdoc cref="ScreenLoader.Load"/>
    public IEnumerator Load<T>(string sceneName)
        where T : Component
    {
        // As an iterator, Load does nothing, not even this check, until the caller steps through
        // it.
        if (!Scenes.IsLoaded(sceneName))
            _log.Info("Loading " + sceneName);
        // The nested load is yielded first so that unused assets are released only after it.
        yield return _screens.Load<T>(sceneName);
        Assets.ReleaseUnused();
        yield return null;
    }

    /// <inheritdoc cref="ScreenLoader.Take"/>
    public T Take<T>(Transform parent, bool active)
        where T : Component => _screens.Take<T>(parent, active);

    public T[] TakeAll<T>(Transform parent, bool active)
        where T : Component => _screens.TakeAll<T>(parent, active);
}
