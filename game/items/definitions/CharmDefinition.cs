using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>A trinket that hangs from a weapon and swings.</summary>
public sealed class CharmDefinition(InventoryId id, string name, CharmRingMaterial ringMaterial) : InventoryItemDefinition(id, name)
{
    public Sprite Icon => Picture;

    /// <summary>What the ring is made of.</summary>
    public CharmRingMaterial RingMaterial { get; } = ringMaterial;

    protected override string Folder => "Charms";
}

public enum CharmRingMaterial
{
    Default,
    Black,
    Bronze,
    Silver,
    Gold,
    Platinum,
}

public sealed class CharmsPackDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "CharmsPack";
}
