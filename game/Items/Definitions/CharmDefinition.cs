using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>A charm, which swings on a weapon.</summary>
public sealed class CharmDefinition(InventoryId id, string name, CharmRingMaterial ringMaterial) : InventoryItemDefinition(id, name)
{
    private static readonly InventoryId[] _curvedCharms =
    [
        InventoryId.CharmKarambitGold,
        InventoryId.CharmClaw,
        InventoryId.CharmReaperScythe,
        InventoryId.CharmCrookedBroom,
    ];

    public Sprite Icon => Picture;

    /// <summary>True if the charm needs its exact shape for collisions, because a box around it would be mostly empty.</summary>
    public bool MeshCollider => _curvedCharms.Contains(Id);

    public CharmRingMaterial RingMaterial { get; } = ringMaterial;

    protected override InventoryKind Kind => InventoryKind.Charm;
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
    protected override InventoryKind Kind => InventoryKind.CharmsPack;
}
