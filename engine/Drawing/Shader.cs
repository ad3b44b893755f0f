using System.Collections.Concurrent;

namespace Korvanth.Engine;

/// <summary>How a surface takes its light. Materials name one of these; a content text writes it as <c>Shader="Pbr"</c>.</summary>
public sealed class Shader
{
    [PerProcess]
    private static readonly ConcurrentDictionary<string, int> _ids = [];

    [PerProcess]
    private static readonly Dictionary<string, Shader> _all = [];

    // The four finenesses of one material, from all effects to none.
    public static readonly Shader Pbr = new("Pbr");
    public static readonly Shader BumpedSpecular = new("BumpedSpecular");
    public static readonly Shader BumpedDiffuse = new("BumpedDiffuse");
    public static readonly Shader Diffuse = new("Diffuse");

    /// <summary>Shows its colours as they are.</summary>
    public static readonly Shader Unlit = new("Unlit");

    /// <summary>Lies on other surfaces and takes their light.</summary>
    public static readonly Shader Decal = new("Decal");

    /// <summary>Smoke that covers, or light that is added: see <see cref="Material.Glow"/>.</summary>
    public static readonly Shader Particle = new("Particle");

    /// <summary>A bright rim that shows through walls.</summary>
    public static readonly Shader SeeThrough = new("SeeThrough");
    public static readonly Shader Outline = new("Outline");

    /// <summary>Five passes for <see cref="Graphics.Draw"/>: reduce, blur upwards, blur sideways, and these two again.</summary>
    public static readonly Shader Blur = new("Blur");
    public static readonly Shader Canvas = new("Canvas");

    /// <summary>Baked light: for levels, whose meshes carry it.</summary>
    internal static readonly Shader Level = new("Level");

    private Shader(string name)
    {
        Name = name;
        _all.Add(name, this);
    }

    public string Name { get; }

    /// <summary>Whether this machine can draw it.</summary>
    public bool IsSupported => true;

    public static Shader? Find(string name) => _all.GetValueOrDefault(name);

    public static Shader Parse(string text) =>
        Find(text) ?? throw new FormatException($"there is no shader \"{text}\"; there are {string.Join(", ", _all.Keys)}");

    /// <summary>The number of a property, such as "_OutlineColor"; the same in all shaders.</summary>
    public static int Id(string property) => _ids.GetOrAdd(property, static _ => _ids.Count + 1);

    public override string ToString() => Name;
}
