/*
 * Sends an owned item to the inspection screen, and a definition to that screen, the gift popup or
 * the case popup, depending on its id range.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Opens the 3D view of an item, or the contents of a case from the shop.</summary>
public sealed class InspectAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.Inspect;

    public string LocalizedText => Texts.Get("Inventory/Inspect");

    public bool IsAvailable(ZenkInventoryItem item) => CanBeInspected(item.Definition!);

    /// <summary>
    /// The grouped ranges are tested first because they open in other popups, so they don't depend
    /// on InspectController being loaded. The overload for owned items leaves this test out;
    /// OpenItemAction handles those.
    /// </summary>
    public bool IsAvailable(ZenkInventoryItemDefinition definition) => definition.IsIdInGroupedRanges() || CanBeInspected(definition);

    /// <summary>Always false until the menu has loaded the inspection screen.</summary>
    private static bool CanBeInspected(ZenkInventoryItemDefinition definition) =>
        InspectController.Instance != null
        && (
            definition.IsHighIdItem()
            || definition.IsId100To199()
            || definition.IsId1000To1999()
            || definition.ForwardedIdTest()
            || definition.IsId3000To3999()
        );

    public void Execute(ZenkInventoryItem item) => InspectController.Instance!.Open(item);

    public void Execute(ZenkInventoryItemDefinition definition)
    {
        // Repeats the range test of IsAvailable, so a definition that was accepted without
        // InspectController never reaches it here.
        if (!definition.IsIdInGroupedRanges())
            InspectController.Instance!.Open(definition);
        else if (definition.IsId500To599())
            OpenGiftController.Instance!.Open(definition);
        else
            OpenCaseController.Instance!.Open(definition);
    }
}
