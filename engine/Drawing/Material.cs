namespace Korvanth.Engine;

/// <summary>The look of a surface. All renderers with the same material share it; <c>new Material(other)</c> creates a copy.</summary>
public sealed class Material : EngineObject
{
    internal static readonly int ColorId = Shader.Id("_Color");

    private readonly Properties _properties;

    public Material()
        : this(Shader.Diffuse) { }

    public Material(Shader shader)
    {
        Shader = shader;
        _properties = new();
    }

    public Material(Material other)
    {
        Name = other.Name;
        Shader = other.Shader;
        MainTexture = other.MainTexture;
        (Color, Gloss, Metal, Accent) = (other.Color, other.Gloss, other.Metal, other.Accent);
        (Gleam, Glow, IsCutOut) = (other.Gleam, other.Glow, other.IsCutOut);
        _properties = new(other._properties);
    }

    [Field]
    public Shader Shader { get; set; }

    /// <summary>For weapons it is the skin: an alpha of 0 shows the original surface, below 0.5 it glows, above it shines.</summary>
    [Field]
    public Texture? MainTexture { get; set; }

    [Field]
    public Color Color { get; set; } = Color.White;

    /// <summary>Transparent parts of the texture are not drawn. For stickers.</summary>
    [Field]
    public bool IsCutOut { get; set; }

    /// <summary>The gloss of textured parts, from 0 (matt) to 1 (polished).</summary>
    [Field]
    public float Gloss { get; set; }

    /// <summary>The share of metal.</summary>
    [Field]
    public float Metal { get; set; }

    /// <summary>The colour of parts without texture, such as metal and rubber. Black keeps their own colour.</summary>
    [Field]
    public Color Accent { get; set; } = Color.Clear;

    /// <summary>The colour of the edges of distant players, which keeps them visible, also in the dark. Transparent for none.</summary>
    [Field]
    public Color Gleam { get; set; } = Color.Clear;

    /// <summary>For particles: 1 adds light, 0 covers the background.</summary>
    [Field]
    public float Glow { get; set; }

    public void SetVector(int id, Vector4 value)
    {
        if (id == ColorId)
            Color = new(value.X, value.Y, value.Z, value.W);
        else
            _properties.Set(id, value);
    }

    public Vector4 GetVector(int id) => id == ColorId ? new(Color.R, Color.G, Color.B, Color.A) : _properties.Get(id);
}

/// <summary>A small dictionary without allocations.</summary>
internal sealed class Properties
{
    private int[] _ids = [];
    private Vector4[] _values = [];

    public Properties() { }

    public Properties(Properties other) => (_ids, _values) = ([.. other._ids], [.. other._values]);

    public void Set(int id, Vector4 value)
    {
        var at = Array.IndexOf(_ids, id);
        if (at < 0)
        {
            at = _ids.Length;
            _ids = [.. _ids, id];
            _values = [.. _values, default];
        }
        _values[at] = value;
    }

    public bool TryGet(int id, out Vector4 value)
    {
        var at = Array.IndexOf(_ids, id);
        value = at < 0 ? default : _values[at];
        return at >= 0;
    }

    public Vector4 Get(int id) => TryGet(id, out var value) ? value : default;
}
