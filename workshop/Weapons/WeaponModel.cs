namespace Korvanth.Workshop.Weapons;

/// <summary>The model of a weapon in three levels of detail, with its named points.</summary>
/// <param name="points">In metres, in the model's frame.</param>
public sealed class WeaponModel(string name, Solid[] levels, Dictionary<string, Vector3> points)
{
    public string Name { get; } = name;
    public IReadOnlyList<Solid> Levels { get; } = levels;
    public IReadOnlyDictionary<string, Vector3> Points { get; } = points;
    public List<(WeaponPart Part, Solid Mesh)> Stickers { get; } = [];

    /// <summary>The position of the kill counter.</summary>
    public Matrix4x4 Counter { get; internal set; }
    public Vector3 Charm { get; internal set; }
    public WeaponPart CharmPart { get; internal set; }

    /// <summary>The parts that don't fit the shape of the weapon. Tests report them.</summary>
    public List<string> Faults { get; } = [];
}
