namespace Korvanth.Vashmere.Common;

/// <summary>Loads large screens from their own scenes. They stay here, inactive, until <see cref="Take"/> moves them to their place.</summary>
public sealed class ScreenLoader : Component
{
    private const string CanvasName = "Canvas";
    private const string ContentName = "Content";

    /// <summary>Loads a scene and keeps the objects of its canvas that have this component. The rest of the scene is unloaded.</summary>
    public IEnumerator Load<T>(string sceneName)
        where T : Component
    {
        if (!Scenes.IsLoaded(sceneName))
            yield return Scenes.Load(sceneName, additive: true);
        var canvas =
            Scenes.Get(sceneName)?.Roots.FirstOrDefault(root => root.Name == CanvasName)
            ?? throw new InvalidOperationException($"Canvas in scene {sceneName} not found");
        foreach (var screen in ChildrenOf(canvas.Transform).SelectMany(c => c.Name == ContentName ? ChildrenOf(c) : [c]))
            if (screen.GetComponent<T>() != null)
            {
                screen.SceneObject.SetActive(false);
                screen.SetParent(Transform, keepWorld: false);
            }
        yield return Scenes.Unload(sceneName);
    }

    /// <summary>Moves the first loaded screen of this type to its parent.</summary>
    public T Take<T>(Transform parent, bool active)
        where T : Component =>
        GetComponentInChildren<T>(inactive: true) is { } screen
            ? Place(screen, parent, active)
            : throw new InvalidOperationException($"Prefab with type {typeof(T)} not found");

    public T[] TakeAll<T>(Transform parent, bool active)
        where T : Component =>
        [.. ChildrenOf(Transform).Select(child => child.GetComponent<T>()).OfType<T>().Select(screen => Place(screen, parent, active))];

    private static T Place<T>(T screen, Transform parent, bool active)
        where T : Component
    {
        screen.Transform.SetParent(parent, keepWorld: false);
        screen.SceneObject.SetActive(active);
        return screen;
    }

    private static Transform[] ChildrenOf(Transform place) => [.. Enumerable.Range(0, place.ChildCount).Select(place.GetChild)];
}
