/*
 * Offers crafting in an item's list of actions. Choosing it only opens the crafting screen with
 * that item; nothing is given away here.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Gives the item away with nine others for a better one.</summary>
public sealed class CraftItemAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.Craft;

    public string LocalizedText => Texts.Get("Inventory/CraftTitle");

    /// <summary>
    /// Both bounds belong to the range, so a Legendary item still qualifies, but a craftable item
    /// valued outside it doesn't.
    /// </summary>
    public bool IsAvailable(ZenkInventoryItem item) =>
        item.Definition!.IsCraftable() && item.Definition!.GetSkinValue() is >= SkinValue.Common and <= SkinValue.Legendary;

    public bool IsAvailable(ZenkInventoryItemDefinition definition) => false;

    public void Execute(ZenkInventoryItem item) => CraftController.Instance!.Open(item);

    public void Execute(ZenkInventoryItemDefinition definition) =>
        throw new NotImplementedException("Only an item that the player has can be given away");
}
