namespace Korvanth.Engine;

/// <summary>What a surface looks like. It is shared: changing one changes everything that shows it; <c>new Material(other)</c> copies.</summary>
public sealed class Material : EngineObject
{
    internal static readonly int MainTextureId = Shader.Id("_MainTex"),
        ColorId = Shader.Id("_Color");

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

    /// <summary>On weapons their skin: alpha 0 leaves the surface bare, below a half it glows, above it shines.</summary>
    [Field]
    public Texture? MainTexture { get; set; }

    [Field]
    public Color Color { get; set; } = Color.White;

    /// <summary>Where the texture is clear there is nothing at all: stickers.</summary>
    [Field]
    public bool IsCutOut { get; set; }

    /// <summary>Polish of what the texture covers: 0 matt to 1 polished.</summary>
    [Field]
    public float Gloss { get; set; }

    /// <summary>How much of it is bare metal.</summary>
    [Field]
    public float Metal { get; set; }

    /// <summary>Colour that fittings and rubber beside the texture take over; black leaves them alone.</summary>
    [Field]
    public Color Accent { get; set; } = Color.Clear;

    /// <summary>Colour that gleams along the edges from afar, so that nobody is overlooked; such things are never quite dark either. Clear: none.</summary>
    [Field]
    public Color Gleam { get; set; } = Color.Clear;

    /// <summary>Of particles: 1 adds their light to what is behind them, 0 covers it.</summary>
    [Field]
    public float Glow { get; set; }

    public void SetFloat(string name, float value) => SetFloat(Shader.Id(name), value);

    public void SetFloat(int id, float value) => _properties.Set(id, new(value, 0, 0, 0));

    public float GetFloat(string name) => GetVector(Shader.Id(name)).X;

    public void SetVector(string name, Vector4 value) => SetVector(Shader.Id(name), value);

    public void SetVector(int id, Vector4 value)
    {
        if (id == ColorId)
            Color = new(value.X, value.Y, value.Z, value.W);
        else
            _properties.Set(id, value);
    }

    public Vector4 GetVector(string name) => GetVector(Shader.Id(name));

    public Vector4 GetVector(int id) => id == ColorId ? new(Color.R, Color.G, Color.B, Color.A) : _properties.Get(id);

    public void SetColor(string name, Color value) => SetColor(Shader.Id(name), value);

    public void SetColor(int id, Color value) => SetVector(id, new(value.R, value.G, value.B, value.A));

    public Color GetColor(string name)
    {
        var v = GetVector(Shader.Id(name));
        return new(v.X, v.Y, v.Z, v.W);
    }
}

/// <summary>A few values by their number. Reading and changing what is there allocates nothing.</summary>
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
