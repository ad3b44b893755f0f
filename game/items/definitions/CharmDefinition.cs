using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>A trinket that hangs from a weapon and swings.</summary>
public sealed class CharmDefinition(InventoryId id, string name, CharmRingMaterial ringMaterial) : InventoryItemDefinition(id, name)
{
    private static readonly InventoryId[] _crooked =
    [
        InventoryId.CharmKarambitGold,
        InventoryId.CharmClaw,
        InventoryId.CharmReaperScythe,
        InventoryId.CharmCrookedBroom,
    ];

    public Sprite Icon => Picture;

    /// <summary>It knocks against the weapon with its own shape: a box around it would be mostly air.</summary>
    public bool MeshCollider => _crooked.Contains(Id);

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
