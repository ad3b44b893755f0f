using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>The metal of the ring on which a charm hangs.</summary>
public enum CharmRingMaterial
{
    Default,
    Black,
    Bronze,
    Silver,
    Gold,
    Platinum,
}

/// <summary>A trinket that swings below a weapon.</summary>
public sealed class CharmDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    /// <summary>It knocks against the weapon with its own shape instead of a box around it.</summary>
    public bool MeshCollider { get; init; }
    public CharmRingMaterial RingMaterial { get; init; } = RingOf(name);

    protected override string Folder => "Charms";

    /// <summary>Charms that are given out in grades are named after their metal.</summary>
    private static CharmRingMaterial RingOf(string name) =>
        name.EndsWith("Diamond", StringComparison.Ordinal)
            ? CharmRingMaterial.Platinum
            : Enum.GetValues<CharmRingMaterial>().FirstOrDefault(ring => name.EndsWith(ring.ToString(), StringComparison.Ordinal));
}

public sealed class CharmsPackDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "CharmsPack";
}
