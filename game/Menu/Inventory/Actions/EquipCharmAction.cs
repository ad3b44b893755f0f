using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Lets the player choose a weapon for a charm, attaches the charm and shows the weapon.</summary>
public class EquipCharmAction(InventoryActionId id = InventoryActionId.EquipCharm) : OwnedItemAction(id, "Inventory/ItemEquip")
{
    public override bool IsAvailable(ZenkInventoryItem item) =>
        item.DefinitionId != (int)InventoryId.CharmRuriredire && CharmExtensions.IsCharm(item.Definition!);

    public sealed override void Execute(ZenkInventoryItem item) =>
        SelectController.Instance!.Open(new CharmableSkinSelectFilter(), skin => MountOn(skin, item));

    private static async Task MountOn(ZenkInventoryItem skin, ZenkInventoryItem charm)
    {
        await InventoryManager.Instance.MountCharm(skin, charm);
        // The menu may be gone by now, because the party's match has begun.
        InspectController.Instance.IfAlive()?.Open(ZenkInventoryService.Instance!.GetInventoryItem(skin.Id));
    }
}

/// <summary>The same action for one special charm, whose texts are in its own language.</summary>
public sealed class EquipRuriredireCharmAction() : EquipCharmAction(InventoryActionId.EquipRuriredireCharm)
{
    public override string LocalizedText => "Элергә";

    public override bool IsAvailable(ZenkInventoryItem item) => item.DefinitionId == (int)InventoryId.CharmRuriredire;
}
