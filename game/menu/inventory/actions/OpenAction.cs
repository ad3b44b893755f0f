/*
 * Offers opening for an owned item whose definition lies in the grouped ranges and hands it to
 * OpenCaseController; the base class turns bare definitions down.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>For cases, boxes and packs.</summary>
public sealed class OpenAction() : OwnedItemAction(InventoryActionId.Open, "Inventory/Open")
{
    public override bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsIdInGroupedRanges();

    public override void Execute(ZenkInventoryItem item) => OpenCaseController.Instance!.Open(item);
}
