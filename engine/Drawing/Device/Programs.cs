using System.Reflection;

namespace Korvanth.Engine.Drawing;

/// <summary>The files in <c>Shaders/</c>.</summary>
internal enum ShaderFile
{
    Level,
    Thing,
    Flat,
    Depth,
    Sky,
    Picture,
    Canvas,
}

/// <summary>Optional features of a shader. Each is a preprocessor symbol.</summary>
[Flags]
internal enum Variant
{
    None = 0,
    Skinned = 1,
    Shadow = 2,
    Detail = 4,
    Polish = 8,
    Decal = 16,
    Graded = 32,
    Rim = 64,
    Mask = 128,
    Dome = 256,
    Bright = 512,
    Blur = 1024,
    Grade = 2048,
    Bloom = 4096,
    CutOut = 8192,
    Plain = 16384,
    Glass = 32768,
    Skin = 65536,
    Gleam = 131072,
    Water = 262144,
    Window = 524288,
    Lamps = 1048576,
}

/// <summary>Compiles each variant of a shader on first use.</summary>
internal sealed class Programs(GraphicsDevice device)
{
    private readonly Dictionary<int, GlProgram> _made = [];

    public GlProgram Get(ShaderFile file, Variant variant = Variant.None) =>
        _made.TryGetValue(Key(file, variant), out var there) ? there : _made[Key(file, variant)] = Make(file, variant);

    /// <summary>
    /// The shader for surfaces near lamps is slower, also without any. It is used once before the plain one, so that the first muzzle flash
    /// does not wait for it.
    /// </summary>
    public GlProgram Get(ShaderFile file, Variant variant, bool hasLamps) =>
        Get(file, hasLamps || !_made.ContainsKey(Key(file, variant | Variant.Lamps)) ? variant | Variant.Lamps : variant);

    private static int Key(ShaderFile file, Variant variant) => (int)file << 24 | (int)variant;

    private GlProgram Make(ShaderFile file, Variant variant)
    {
        var words = Enum.GetValues<Variant>().Where(v => v != 0 && variant.HasFlag(v)).Select(v => v.ToString().ToUpperInvariant());
        if (device.IsSoftware)
            words = words.Append("QUICK");
        device.Forget(); // linking makes the new program the current one
        return new(device.Gl, file.ToString(), Text("common") + Text(file.ToString().ToLowerInvariant()), words);
    }

    private static string Text(string name)
    {
        using var text = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{name}.glsl")!;
        return new StreamReader(text).ReadToEnd();
    }
}
