using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Removes the charm from a skin.</summary>
public class UnequipCharmAction(InventoryActionId id = InventoryActionId.UnequipCharm) : OwnedItemAction(id, "Inventory/CharmUnequip")
{
    public override bool IsAvailable(ZenkInventoryItem item) =>
        item.ItemProperties.GetCharmId() is > 0 and not (int)InventoryId.CharmRuriredire;

    public sealed override void Execute(ZenkInventoryItem item) =>
        _ = AsyncDialogs.AsyncComplete(InventoryManager.Instance.UnmountCharm(item));
}

/// <summary>The same action for one special charm, whose texts are in its own language.</summary>
public sealed class UnequipRuriredireCharmAction() : UnequipCharmAction(InventoryActionId.UnequipRuriredireCharm)
{
    public override string LocalizedText => "салдырырга";

    public override bool IsAvailable(ZenkInventoryItem item) => item.ItemProperties.GetCharmId() == (int)InventoryId.CharmRuriredire;
}
