namespace Korvanth.Vashmere.UI;

/// <summary>Loads screens from their scenes. They stay here, inactive, until <see cref="Take"/> moves them into the menu.</summary>
public sealed class ScreenLoader : Component
{
    private const string CanvasName = "Canvas";
    private const string ContentName = "Content";

    /// <summary>Loads a scene and keeps the objects of its canvas that have this component. The rest of the scene is unloaded.</summary>
    public IEnumerator Load<T>(string sceneName)
        where T : class
    {
        if (!Scenes.IsLoaded(sceneName))
            yield return Scenes.Load(sceneName, additive: true);
        var canvas =
            Scenes.Get(sceneName)!.Roots.FirstOrDefault(root => root.Name == CanvasName)
            ?? throw new InvalidOperationException($"The scene \"{sceneName}\" has no object \"{CanvasName}\"");
        foreach (var child in ChildrenOf(canvas.Transform).SelectMany(c => c.Name == ContentName ? ChildrenOf(c) : [c]))
            if (child.GetComponent<T>() != null)
            {
                child.SceneObject.SetActive(false);
                child.SetParent(Transform, false);
            }
        Scenes.Unload(sceneName);
    }

    /// <summary>Moves the first loaded screen of this type to its parent.</summary>
    public T Take<T>(Transform parent, bool active)
        where T : class =>
        ChildrenOf(Transform).FirstOrDefault(child => child.GetComponent<T>() != null) is { } found
            ? Place<T>(found, parent, active)
            : throw new InvalidOperationException($"No {typeof(T).Name} was loaded");

    public T[] TakeAll<T>(Transform parent, bool active)
        where T : class =>
        [.. ChildrenOf(Transform).Where(child => child.GetComponent<T>() != null).Select(c => Place<T>(c, parent, active))];

    private static T Place<T>(Transform screen, Transform parent, bool active)
        where T : class
    {
        screen.SetParent(parent, false);
        screen.SceneObject.SetActive(active);
        return screen.GetComponent<T>()!;
    }

    private static Transform[] ChildrenOf(Transform place) => [.. Enumerable.Range(0, place.ChildCount).Select(place.GetChild)];
}
