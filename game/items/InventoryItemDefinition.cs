using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>What the game itself knows of something that one can own. Names, prices and rarity come from the backend.</summary>
public abstract class InventoryItemDefinition(InventoryId id, string name)
{
    public InventoryId Id { get; } = id;
    public int NumId => (int)Id;
    public string Name { get; } = name;

    /// <summary>Its pictures, materials and models lie there, each with an ending of its own.</summary>
    public virtual string BasePath => $"Inventory/{Folder}/{Name}/{Name}";

    protected abstract string Folder { get; }
}

public class SkinDefinition(InventoryId id, string name, WeaponId weaponId) : InventoryItemDefinition(id, name)
{
    public WeaponId WeaponId { get; } = weaponId;

    protected override string Folder => "Skins";
}

/// <summary>A skin that counts its owner's kills. It looks like the plain one.</summary>
public sealed class StatTrackSkinDefinition(InventoryId id, string name, SkinDefinition skinDefinition)
    : SkinDefinition(id, name, skinDefinition.WeaponId)
{
    public SkinDefinition SkinDefinition { get; } = skinDefinition;

    public override string BasePath => SkinDefinition.BasePath;
}

public sealed class StickerDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "Stickers";
}

public sealed class GlovesDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "Gloves";
}
