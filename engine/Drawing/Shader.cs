using System.Collections.Concurrent;

namespace Korvanth.Engine;

/// <summary>How a surface is lit. The content refers to a shader by name, as in <c>Shader="Pbr"</c>.</summary>
public sealed class Shader
{
    [PerProcess]
    private static readonly ConcurrentDictionary<string, int> _ids = [];

    [PerProcess]
    private static readonly Dictionary<string, Shader> _all = [];

    // The four quality levels of a material, from the highest to the lowest.
    public static readonly Shader Pbr = new("Pbr");
    public static readonly Shader BumpedSpecular = new("BumpedSpecular");
    public static readonly Shader BumpedDiffuse = new("BumpedDiffuse");
    public static readonly Shader Diffuse = new("Diffuse");

    /// <summary>Not affected by light.</summary>
    public static readonly Shader Unlit = new("Unlit");

    /// <summary>For marks on other surfaces, which use the light there.</summary>
    public static readonly Shader Decal = new("Decal");

    /// <summary>Smoke that covers the background, or added light. See <see cref="Material.Glow"/>.</summary>
    public static readonly Shader Particle = new("Particle");

    /// <summary>A bright outline through walls.</summary>
    public static readonly Shader SeeThrough = new("SeeThrough");
    public static readonly Shader Outline = new("Outline");

    /// <summary>Five passes for <see cref="Graphics.Draw"/>: scale down, blur vertically, blur horizontally, and both again.</summary>
    public static readonly Shader Blur = new("Blur");
    public static readonly Shader Canvas = new("Canvas");

    private Shader(string name)
    {
        Name = name;
        _all.Add(name, this);
    }

    public string Name { get; }

    /// <summary>The computer supports this shader.</summary>
    public bool IsSupported => true;

    // Properties that are set by name.
    public const string OutlineColor = "_OutlineColor";
    public const string Parameter = "_Parameter";

    public static Shader? Find(string name) => _all.GetValueOrDefault(name);

    public static Shader Parse(string text) =>
        Find(text) ?? throw new FormatException($"there is no shader \"{text}\"; there are {string.Join(", ", _all.Keys)}");

    /// <summary>The id of a property, such as "_OutlineColor". It is the same in all shaders.</summary>
    public static int Id(string property) => _ids.GetOrAdd(property, static _ => _ids.Count + 1);

    public override string ToString() => Name;
}
