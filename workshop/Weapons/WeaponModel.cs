namespace Korvanth.Workshop.Weapons;

/// <summary>The model of a weapon in three levels of detail, with its named points.</summary>
/// <param name="load">Returns the shape of a level of detail.</param>
/// <param name="points">In metres, in the model's frame.</param>
public sealed class WeaponModel(Func<int, Solid> load, Dictionary<string, Vector3> points)
{
    /// <summary>The shapes of the three levels of detail. Nobody needs them once there are meshes of them.</summary>
    public Fleeting<int, Solid> Levels { get; } = new(load);

    /// <summary>The parts that can move, and the rest as <see cref="ModelPart.Weapon"/>.</summary>
    public ModelPart[] Parts => field ??= [.. Levels[0].Vertices.Select(v => (ModelPart)v.Bone0).Distinct().Order()];

    public IReadOnlyDictionary<string, Vector3> Points { get; } = points;
    public List<(ModelPart Part, Solid Mesh)> Stickers { get; } = [];

    /// <summary>The position of the kill counter.</summary>
    public Matrix4x4 Counter { get; internal set; }
    public Vector3 Charm { get; internal set; }
    public ModelPart CharmPart { get; internal set; }

    /// <summary>The parts that don't fit the shape of the weapon. Tests report them.</summary>
    public List<string> Faults { get; } = [];
}
