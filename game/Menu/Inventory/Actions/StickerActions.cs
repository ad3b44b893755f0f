using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Starts with a sticker: the player then chooses the weapon to put it on.</summary>
public sealed class StickAction() : OwnedItemAction(InventoryActionId.Stick, "Inventory/ItemEquip")
{
    public override bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsId1000To1999();

    public override void Execute(ZenkInventoryItem item) =>
        SelectController.Instance!.Open(new SkinSelectFilter(false), skin => StickStickerController.Instance!.StartSticking(skin, item));
}

/// <summary>The base of actions for skins that can have stickers.</summary>
public abstract class SkinStickerAction(InventoryActionId id, string term) : OwnedItemAction(id, term)
{
    public override bool IsAvailable(ZenkInventoryItem item) =>
        item.Definition!.IsHighIdItem() && !InventoryManager.Instance.GetSkinDefinition(item).WeaponId.IsKnife();
}

/// <summary>Starts with a weapon: the player then chooses the sticker to put on it.</summary>
public sealed class StickStickerAction() : SkinStickerAction(InventoryActionId.StickSticker, "Inventory/StickSticker")
{
    public override bool IsAvailable(ZenkInventoryItem item) => InventoryManager.Instance.HasStickers() && base.IsAvailable(item);

    public override void Execute(ZenkInventoryItem item) =>
        SelectController.Instance!.Open(
            new StickerSelectFilter(),
            sticker => StickStickerController.Instance!.StartSticking(item, sticker)
        );
}

public sealed class UnstickStickerAction() : SkinStickerAction(InventoryActionId.UnstickSticker, "Inventory/Unstick")
{
    public override bool IsAvailable(ZenkInventoryItem item) => base.IsAvailable(item) && item.ItemProperties.GetSlotValues().Count > 0;

    public override void Execute(ZenkInventoryItem item) => StickStickerController.Instance!.StartUnsticking(item);
}
