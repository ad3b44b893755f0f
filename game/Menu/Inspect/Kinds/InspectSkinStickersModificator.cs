/*
 * Puts an owned skin's stickers on its weapon through the shared sticker manager, which Init
 * creates if there is none yet. Revert does nothing, because Apply begins by removing the previous
 * stickers.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Puts a skin's stickers on the inspected weapon.</summary>
public sealed class InspectSkinStickersModificator : Component, IInspectItemModificator
{
    public void Init()
    {
        if (StickerManager.HasInstance)
            return;
        StickerManager.Create();
        StickerManager.Instance.SetLayer(Layers.InventoryInspect);
    }

    public void Apply(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties)
    {
        // Comes before the checks, so that an item without stickers does not keep those of the
        // last one, and a repeated call does not add them twice.
        StickerManager.Instance.DetachAll();
        if (item is not InspectWeapon weapon || weapon.WeaponMap == null || definition is not SkinDefinition || properties == null)
            return;
        if (properties.GetSlotValues() is { Count: > 0 } stickers)
            StickerManager.Instance.ApplyStickers(weapon.WeaponId, weapon.WeaponMap, stickers);
    }

    public void Revert(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties) { }
}
