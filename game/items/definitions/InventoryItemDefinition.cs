using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>What the game itself knows of something that a player can own. Names, prices and rarity come from the backend.</summary>
public abstract class InventoryItemDefinition(InventoryId id, string name)
{
    public InventoryId Id { get; } = id;
    public int NumId => (int)Id;
    public string Name { get; } = name;

    /// <summary>Its pictures, materials and models lie there, each with an ending of its own.</summary>
    public virtual string BasePath => $"Inventory/{Folder}/{Name}/{Name}";

    protected abstract string Folder { get; }

    /// <summary>The item's picture, as markers and medals show it.</summary>
    protected Sprite Picture => field != null ? field : field = new Sprite(ResourceLoader.Load<Texture>(BasePath + "_Preview"));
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

/// <summary>A case, which may hold knives and costs gold, or a box, which costs coins.</summary>
public sealed class CaseDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    private const int LastCase = 399;

    public bool IsBox => NumId > LastCase;

    protected override string Folder => "Cases";
}

/// <summary>A medal that the player wears beside their name.</summary>
public sealed class BadgeDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    public Sprite Sprite => Picture;

    protected override string Folder => "Badges";
}

public sealed class GiftDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    public Sprite Icon => Picture;

    protected override string Folder => "Gifts";
}

/// <summary>Turns into experience when it is used.</summary>
/// <param name="recipeCode">the backend's recipe for that</param>
public sealed class XpItemDefinition(InventoryId id, string name, string recipeCode) : InventoryItemDefinition(id, name)
{
    public string RecipeCode { get; } = recipeCode;

    protected override string Folder => "XpItems";
}

public sealed class StickerDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    public Sprite Icon => Picture;

    protected override string Folder => "Stickers";
}

public sealed class StickerPackDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "StickerPack";
}

public sealed class GlovesDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "Gloves";
}
