/*
 * Connects skins and stickers from either side. StickAction and StickStickerAction each open
 * SelectController for the missing half, and the callback passes both halves to
 * StickStickerController. UnstickStickerAction needs no choice and goes there directly. The rule
 * for what can carry stickers is IsGunSkin, which the last two share.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>From the sticker: the player chooses the skin.</summary>
public sealed class StickAction() : OwnedItemAction(InventoryActionId.Stick, "Inventory/ItemEquip")
{
    public override bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsId1000To1999();

    /// <summary>
    /// StartSticking takes the skin first and the sticker second, so the clicked item is the second
    /// argument here and the first in StickStickerAction.
    /// </summary>
    public override void Execute(ZenkInventoryItem item) =>
        SelectController.Instance!.Open(
            new SkinSelectFilter(includeKnives: false),
            skin => StickStickerController.Instance!.StartSticking(skin, item)
        );
}

/// <summary>From the skin: the player chooses the sticker.</summary>
public sealed class StickStickerAction() : OwnedItemAction(InventoryActionId.StickSticker, "Inventory/StickSticker")
{
    /// <summary>
    /// Without a sticker in the inventory the selection would have nothing to offer.
    /// </summary>
    public override bool IsAvailable(ZenkInventoryItem item) => InventoryManager.Instance.HasStickers() && IsGunSkin(item);

    /// <summary>Knives have no place for stickers.</summary>
    internal static bool IsGunSkin(ZenkInventoryItem item) =>
        item.Definition!.IsHighIdItem() && !InventoryManager.Instance.GetSkinDefinition(item).WeaponId.IsKnife();

    public override void Execute(ZenkInventoryItem item) =>
        SelectController.Instance!.Open(
            new StickerSelectFilter(),
            sticker => StickStickerController.Instance!.StartSticking(item, sticker)
        );
}

public sealed class UnstickStickerAction() : OwnedItemAction(InventoryActionId.UnstickSticker, "Inventory/Unstick")
{
    /// <summary>
    /// An item without filled slots has nothing to take off, so a count of 0 hides the entry.
    /// </summary>
    public override bool IsAvailable(ZenkInventoryItem item) =>
        StickStickerAction.IsGunSkin(item) && item.ItemProperties.GetSlotValues().Count > 0;

    public override void Execute(ZenkInventoryItem item) => StickStickerController.Instance!.StartUnsticking(item);
}
