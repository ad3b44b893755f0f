/*
 * Holds the shared list of actions and finds them by id, for menus and for code that starts an
 * action directly. Register builds the list and leaves out actions without a text, so a lookup can
 * fail even for an id that has a class.
 */
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>All actions of the inventory. Their texts have to be loaded before the first use.</summary>
public static class InventoryActions
{
    private static readonly Log _log = Log.GetLogger(nameof(InventoryActions));
    private static readonly PerApp<List<IInventoryAction>> _actions = new(Register);

    private static List<IInventoryAction> Register()
    {
        IInventoryAction[] all =
        [
            new InspectAction(),
            new EquipAction(),
            new UnequipAction(),
            new BuyAction(),
            new OpenItemAction(),
            new CraftItemAction(),
            new FindItemOnMarketplaceAction(),
            new SellAction(),
            new UseXpItemAction(),
            new EquipSkinForBothAction(),
            new EquipSkinForCtAction(),
            new EquipSkinForTrAction(),
            new UnequipSkinAction(),
            new StickAction(),
            new StickStickerAction(),
            new UnstickStickerAction(),
            new EquipCharmAction(),
            new UnequipCharmAction(),
            new EquipRuriredireCharmAction(),
            new UnequipRuriredireCharmAction(),
        ];
        // The text is checked only while the list is built, so an action dropped here stays
        // missing from that list even if its text loads later.
        foreach (var action in all.Where(action => string.IsNullOrEmpty(action.LocalizedText)))
            _log.Warning($"Action {action.Id} is invalid (LocalizedText is null or empty)");
        return [.. all.Where(action => !string.IsNullOrEmpty(action.LocalizedText))];
    }

    /// <summary>
    /// Returns null for a dropped action; callers such as SellAction treat that as unavailable.
    /// </summary>
    public static IInventoryAction? GetAction(InventoryActionId id) => _actions.Value.Find(action => action.Id == id);

    /// <summary>
    /// Doesn't ask IsAvailable, so the caller has to check it first. The action must also be in the
    /// list.
    /// </summary>
    public static void Execute(InventoryActionId id, ZenkInventoryItem item) => GetAction(id)!.Execute(item);

    /// <summary>
    /// Actions based on OwnedItemAction throw here, since they accept only owned items.
    /// </summary>
    public static void Execute(InventoryActionId id, ZenkInventoryItemDefinition definition) => GetAction(id)!.Execute(definition);
}
