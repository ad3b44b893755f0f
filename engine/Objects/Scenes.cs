namespace Korvanth.Engine;

/// <summary>The loaded scenes of the client by the last part of their paths.</summary>
public static class Scenes
{
    /// <summary>New objects are created in this scene. Its sky, fog and sun are visible.</summary>
    public static Scene Active
    {
        get => World.Current.ActiveScene;
        set => World.Current.ActiveScene = value;
    }

    /// <summary>Raised after all objects of a scene were destroyed.</summary>
    public static event Action<Scene>? Unloaded
    {
        add => SceneLoader.Current.Unloaded += value;
        remove => SceneLoader.Current.Unloaded -= value;
    }

    /// <summary>Completes in the next frame. Unless additive, it first destroys all objects that are not kept.</summary>
    /// <param name="name">The last part of the scene's path, or the whole path.</param>
    public static Operation Load(string name, bool additive) => SceneLoader.Current.Load(name, additive, inBackground: false);

    /// <summary>Loads the scene in the background and completes in a later frame.</summary>
    public static Operation LoadAsync(string name, bool additive) => SceneLoader.Current.Load(name, additive, inBackground: true);

    public static Operation Unload(string name) =>
        SceneLoader.Current.Unload(Get(name) ?? throw new ArgumentException($"The scene \"{name}\" is not loaded."));

    public static Scene? Get(string name) => World.Current.Scenes.Find(s => s.Name == name || s.Path == name);

    public static bool IsLoaded(string name) => Get(name) != null;

    /// <summary>Searches all loaded scenes in order.</summary>
    public static T? FindFirst<T>(bool inactive = false)
        where T : class
    {
        foreach (var scene in World.Current.Everything)
        foreach (var root in scene.RootPlaces)
            if ((inactive || root.SceneObject.Active) && root.SceneObject.GetComponentInChildren<T>(inactive) is { } found)
                return found;
        return null;
    }

    public static T[] FindAll<T>(bool inactive = false)
        where T : class =>
        [
            .. World
                .Current.Everything.SelectMany(s => s.RootPlaces)
                .Where(r => inactive || r.SceneObject.Active)
                .SelectMany(r => r.SceneObject.GetComponentsInChildren<T>(inactive)),
        ];
}
