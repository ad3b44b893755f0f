using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;
using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Items;

/// <summary>The game's own definition of an item. Display name, prices and rarity come from the backend's definition.</summary>
public abstract class InventoryItemDefinition(InventoryId id, string name)
{
    public InventoryId Id { get; } = id;
    public int NumId => (int)Id;
    public string Name { get; } = name;

    /// <summary>The path of the item's pictures, materials and models. Each of them adds a suffix.</summary>
    public virtual string BasePath => Item.PathOf(Kind, Name);

    protected abstract InventoryKind Kind { get; }

    /// <summary>The item's picture as a sprite, for small icons.</summary>
    protected Sprite Picture => field != null ? field : field = new Sprite(ResourceLoader.Load<Texture>(BasePath + AssetNames.Preview));
}

public class SkinDefinition(InventoryId id, string name, WeaponId weaponId) : InventoryItemDefinition(id, name)
{
    public WeaponId WeaponId { get; } = weaponId;

    protected override InventoryKind Kind => InventoryKind.Skin;
}

/// <summary>A skin with a kill counter. It looks like the plain skin.</summary>
public sealed class StatTrackSkinDefinition(InventoryId id, string name, SkinDefinition skinDefinition)
    : SkinDefinition(id, name, skinDefinition.WeaponId)
{
    public SkinDefinition SkinDefinition { get; } = skinDefinition;

    public override string BasePath => SkinDefinition.BasePath;
}

/// <summary>A case or a box. Cases cost gold and can contain knives; boxes cost coins.</summary>
public sealed class CaseDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    private const int LastCase = 399;

    public bool IsBox => NumId > LastCase;

    protected override InventoryKind Kind => InventoryKind.Case;
}

/// <summary>A medal, which is shown beside the player's name.</summary>
public sealed class BadgeDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    public Sprite Sprite => Picture;

    protected override InventoryKind Kind => InventoryKind.Badge;
}

public sealed class GiftDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    public Sprite Icon => Picture;

    protected override InventoryKind Kind => InventoryKind.Gift;
}

/// <summary>An item that gives experience when it is used.</summary>
/// <param name="recipeCode">The backend's recipe that turns the item into experience.</param>
public sealed class XpItemDefinition(InventoryId id, string name, string recipeCode) : InventoryItemDefinition(id, name)
{
    public string RecipeCode { get; } = recipeCode;

    protected override InventoryKind Kind => InventoryKind.XpItem;
}

public sealed class StickerDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    public Sprite Icon => Picture;

    protected override InventoryKind Kind => InventoryKind.Sticker;
}

public sealed class StickerPackDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override InventoryKind Kind => InventoryKind.StickerPack;
}

public sealed class GlovesDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override InventoryKind Kind => InventoryKind.Gloves;
}
