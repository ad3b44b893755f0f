namespace Korvanth.Workshop.Weapons;

/// <summary>A finished weapon: its shape for the owner's own view, for others nearby and far away, and named places.</summary>
/// <param name="points">metres, in the model's frame</param>
public sealed class WeaponModel(string name, Solid[] levels, Dictionary<string, Vector3> points)
{
    public string Name { get; } = name;
    public IReadOnlyList<Solid> Levels { get; } = levels;
    public IReadOnlyDictionary<string, Vector3> Points { get; } = points;
    public List<(WeaponPart Part, Solid Mesh)> Stickers { get; } = [];

    /// <summary>Where the counter of hits is fixed.</summary>
    public Matrix4x4 Counter { get; internal set; }
    public Vector3 Charm { get; internal set; }
    public WeaponPart CharmPart { get; internal set; }

    /// <summary>What does not fit the recipe's own shape.</summary>
    public List<string> Faults { get; } = [];
}
