namespace Korvanth.Engine;

/// <summary>A group of objects that come and go together.</summary>
public sealed class Scene
{
    internal readonly List<Transform> RootPlaces = [];

    internal Scene(string path) => Path = path;

    public string Path { get; }

    /// <summary>The last part of its path.</summary>
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    public SceneObject[] Roots => [.. RootPlaces.Select(r => r.SceneObject)];

    /// <summary>Sky, fog, sun and ambient light; drawn while the scene is the active one.</summary>
    public Surroundings Surroundings { get; internal set; } = new();

    internal void Adopt(SceneObject root)
    {
        root.Scene?.RootPlaces.Remove(root.Transform);
        RootPlaces.Add(root.Transform);
        root.Transform.MoveTo(this);
    }

    public override string ToString() => Name;
}

/// <summary>What lights a scene from outside.</summary>
public sealed class Surroundings
{
    public Color SkyTop = Color.Parse("#7FB2D9");
    public Color SkyHorizon = Color.Parse("#F3DFC2");
    public Color FogColor = Color.Parse("#EBD3B4");

    /// <summary>Per metre.</summary>
    public float FogDensity = 0.0036f;

    /// <summary>The way in which sunlight travels.</summary>
    public Vector3 SunDirection = new(0.50f, -0.82f, 0.37f);
    public Color SunColor = new(1, 0.87f, 0.68f);
    public float SunPower = 2.35f;
    public float SkyPower = 1.12f;
}
