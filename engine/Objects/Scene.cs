namespace Korvanth.Engine;

/// <summary>A group of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    internal readonly List<Transform> RootPlaces = [];

    internal Scene(string path) => Path = path;

    public string Path { get; }

    /// <summary>The last part of its path.</summary>
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    public SceneObject[] Roots => [.. RootPlaces.Select(r => r.SceneObject)];

    /// <summary>The sky, fog, sun and ambient light. Only those of the active scene are used.</summary>
    public Surroundings Surroundings { get; set; } = new();

    internal void Adopt(SceneObject root)
    {
        root.Scene?.RootPlaces.Remove(root.Transform);
        RootPlaces.Add(root.Transform);
        root.Transform.MoveTo(this);
    }

    public override string ToString() => Name;
}
