namespace Korvanth.Engine;

/// <summary>The loaded scenes of the running client, named by the last part of their paths.</summary>
public static class Scenes
{
    /// <summary>Where new objects land, and whose sky, fog and sun are drawn.</summary>
    public static Scene Active
    {
        get => World.Current.ActiveScene;
        set => World.Current.ActiveScene = value;
    }

    /// <summary>Raised when all objects of a scene are gone.</summary>
    public static event Action<Scene>? Unloaded
    {
        add => SceneLoader.Current.Unloaded += value;
        remove => SceneLoader.Current.Unloaded -= value;
    }

    /// <summary>Complete when the next frame's scenes have had their turn. Unless additive, it first destroys every object that is not kept.</summary>
    /// <param name="name">The last part of the scene's path, or all of it.</param>
    public static Operation Load(string name, bool additive) => SceneLoader.Current.Load(name, additive, inBackground: false);

    /// <summary>Reads in the background and completes in a later frame.</summary>
    public static Operation LoadAsync(string name, bool additive) => SceneLoader.Current.Load(name, additive, inBackground: true);

    public static Operation Unload(string name) =>
        SceneLoader.Current.Unload(Get(name) ?? throw new ArgumentException($"The scene \"{name}\" is not loaded."));

    public static Scene? Get(string name) => World.Current.Scenes.Find(s => s.Name == name || s.Path == name);

    public static bool IsLoaded(string name) => Get(name) != null;

    /// <summary>The first in the order of look-ups, in all loaded scenes.</summary>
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
