/*
 * Routes an item to the controller that can show it. An owned item goes to InspectController,
 * while a bare definition is sorted by its ID tests and may go to OpenGiftController or
 * OpenCaseController instead. The IsAvailable overloads follow the same split, so a change to one
 * side needs the matching change in Execute.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Shows an item close up, or what a container of the shop can hold.</summary>
public sealed class InspectAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.Inspect;

    public string LocalizedText => Texts.Get("Inventory/Inspect");

    public bool IsAvailable(ZenkInventoryItem item) => CanBeTurned(item.Definition!);

    /// <summary>
    /// Grouped definitions pass even while InspectController.Instance is null, because Execute
    /// sends them elsewhere.
    /// </summary>
    public bool IsAvailable(ZenkInventoryItemDefinition definition) => definition.IsIdInGroupedRanges() || CanBeTurned(definition);

    /// <summary>Nothing can be while the menu is still fetching the stage.</summary>
    private static bool CanBeTurned(ZenkInventoryItemDefinition definition) =>
        InspectController.Instance != null
        && (
            definition.IsHighIdItem()
            || definition.IsId100To199()
            || definition.IsId1000To1999()
            || definition.ForwardedIdTest()
            || definition.IsId3000To3999()
        );

    public void Execute(ZenkInventoryItem item) => InspectController.Instance!.Open(item);

    /// <summary>
    /// The grouped test comes first: a definition that fails it goes to InspectController, and the
    /// 500 to 599 test is not reached.
    /// </summary>
    public void Execute(ZenkInventoryItemDefinition definition)
    {
        if (!definition.IsIdInGroupedRanges())
            InspectController.Instance!.Open(definition);
        else if (definition.IsId500To599())
            OpenGiftController.Instance!.Open(definition);
        else
            OpenCaseController.Instance!.Open(definition);
    }
}
