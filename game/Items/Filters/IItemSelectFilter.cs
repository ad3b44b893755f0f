/*
 * Tests the player's own items by their definition and, for charms, by the item's properties.
 * CharmableSkinSelectFilter reuses SkinSelectFilter and adds its charm test.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Decides which of the player's items can be selected.</summary>
public interface IItemSelectFilter
{
    bool Matches(ZenkInventoryItem item);
}

public sealed class SkinSelectFilter(bool includeKnives) : IItemSelectFilter
{
    /// <summary>
    /// The skin test guards the weapon lookup, which includeKnives skips altogether.
    /// </summary>
    public bool Matches(ZenkInventoryItem item) =>
        InventoryManager.Instance.IsSkin(item.DefinitionId)
        && (includeKnives || !InventoryManager.Instance.GetSkinDefinition(item).WeaponId.IsKnife());
}

public sealed class StickerSelectFilter : IItemSelectFilter
{
    public bool Matches(ZenkInventoryItem item) => item.Definition!.IsId1000To1999();
}

/// <summary>Accepts gun skins without a charm.</summary>
public sealed class CharmableSkinSelectFilter : IItemSelectFilter
{
    private readonly SkinSelectFilter _guns = new(includeKnives: false);

    /// <summary>
    /// A charm id of 0 or less counts as no charm.
    /// </summary>
    public bool Matches(ZenkInventoryItem item) => _guns.Matches(item) && item.ItemProperties.GetCharmId() <= 0;
}
