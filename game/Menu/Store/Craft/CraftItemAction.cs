using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Opens the crafting page, where ten items are exchanged for a better one.</summary>
public sealed class CraftItemAction() : OwnedItemAction(InventoryActionId.Craft, "Inventory/CraftTitle")
{
    public override bool IsAvailable(ZenkInventoryItem item) =>
        item.Definition!.IsCraftable() && item.Definition!.GetSkinValue() is >= SkinValue.Common and <= SkinValue.Legendary;

    public override void Execute(ZenkInventoryItem item) => CraftController.Instance!.Open(item);
}
