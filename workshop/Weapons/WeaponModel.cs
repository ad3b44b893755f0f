namespace Korvanth.Workshop.Weapons;

/// <summary>The model of a weapon in three levels of detail, with its named points.</summary>
/// <param name="load">Returns the shape of a level of detail.</param>
/// <param name="points">In metres, in the model's frame.</param>
public sealed class WeaponModel(string name, Func<int, Solid> load, Dictionary<string, Vector3> points)
{
    private readonly WeakReference<Solid>?[] _levels = new WeakReference<Solid>?[3];

    public string Name { get; } = name;

    /// <summary>The parts that can move, and the rest as <see cref="WeaponPart.Weapon"/>.</summary>
    public WeaponPart[] Parts => field ??= [.. GetShape(0).Vertices.Select(v => (WeaponPart)v.Bone0).Distinct().Order()];

    public IReadOnlyDictionary<string, Vector3> Points { get; } = points;
    public List<(WeaponPart Part, Solid Mesh)> Stickers { get; } = [];

    /// <summary>
    /// Returns the shape of a level of detail, from 0 to 2. Nobody needs it once there is a mesh of it, so it only stays in memory while it is
    /// in use.
    /// </summary>
    public Solid GetShape(int level)
    {
        if (_levels[level] is { } kept && kept.TryGetTarget(out var there))
            return there;
        var loaded = load(level);
        _levels[level] = new(loaded);
        return loaded;
    }

    /// <summary>The position of the kill counter.</summary>
    public Matrix4x4 Counter { get; internal set; }
    public Vector3 Charm { get; internal set; }
    public WeaponPart CharmPart { get; internal set; }

    /// <summary>The parts that don't fit the shape of the weapon. Tests report them.</summary>
    public List<string> Faults { get; } = [];
}
