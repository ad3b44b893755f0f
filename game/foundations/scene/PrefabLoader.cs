namespace Korvanth.Vashmere.Common;

/// <summary>Loads large screens from their own scenes. It keeps them inactive until other code takes them.</summary>
public sealed class PrefabLoader : LazySingleton<PrefabLoader>
{
    private const string CanvasName = "Canvas";
    private const string ContentName = "Content";
    private const string Tag = "PrefabLoader";

    protected override void OnCreated()
    {
        var canvas = SceneObject.Find(CanvasName);
        if (canvas == null)
            throw new InvalidOperationException($"The scene has no active object named \"{CanvasName}\" to keep screens under.");
        Transform.SetParent(canvas.GetRequireComponent<Canvas>().Transform, keepWorld: false);
        Transform.SetFirst();
    }

    /// <summary>Loads a scene, keeps its objects that have the component, and unloads the rest.</summary>
    public IEnumerator Load<T>(string sceneName)
        where T : Component
    {
        if (!Scenes.IsLoaded(sceneName))
        {
            if (Log2.IsEnabled)
                Log2.Log(Tag, "Loading " + sceneName);
            Scenes.Load(sceneName, additive: true);
        }
        yield return null;

        var canvas = Scenes.Get(sceneName)?.Roots.FirstOrDefault(root => root.Name == CanvasName);
        if (canvas == null)
            throw new InvalidOperationException($"Canvas in scene {sceneName} not found");
        foreach (var screen in Screens(canvas.Transform))
            if (screen.SceneObject.GetComponent<T>() != null)
            {
                screen.SceneObject.SetActive(false);
                screen.SetParent(Transform, keepWorld: false);
            }
        yield return Scenes.Unload(sceneName);
        Assets.ReleaseUnused();
        yield return null;
    }

    /// <summary>Moves the first kept object with the component to a new parent and returns the component.</summary>
    public T Take<T>(Transform parent, bool active)
        where T : Component => Place(GetComponentInChildren<T>(inactive: true), parent, active);

    /// <summary>Like <see cref="Take"/>, for all kept objects with the component.</summary>
    public T[] TakeAll<T>(Transform parent, bool active)
        where T : Component
    {
        var kept = Children(Transform).Select(child => child.SceneObject.GetComponent<T>()).Where(found => found != null).ToArray();
        return [.. kept.Select(screen => Place(screen, parent, active))];
    }

    private static T Place<T>(T? screen, Transform parent, bool active)
        where T : Component
    {
        if (screen == null)
            throw new InvalidOperationException($"Prefab with type {typeof(T)} not found");
        screen.Transform.SetParent(parent, keepWorld: false);
        screen.SceneObject.SetActive(active);
        return screen;
    }

    private static List<Transform> Screens(Transform canvas) =>
        [.. Children(canvas).SelectMany(child => child.Name == ContentName ? Children(child) : [child])];

    private static Transform[] Children(Transform parent) => [.. Enumerable.Range(0, parent.ChildCount).Select(parent.GetChild)];
}
