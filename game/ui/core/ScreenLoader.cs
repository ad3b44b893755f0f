namespace Korvanth.Vashmere.UI;

/// <summary>Fetches screens out of scenes of their own. They wait here, switched off, until somebody gives them their place.</summary>
public sealed class ScreenLoader : Component
{
    private const string CanvasName = "Canvas";
    private const string ContentName = "Content";

    /// <summary>Takes every object of the scene's canvas that has such a component, and drops the rest of the scene.</summary>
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

    /// <summary>Gives the first waiting screen of this type its place.</summary>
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
