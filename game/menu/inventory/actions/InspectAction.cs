using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Shows an item from all sides, and what a container may hold.</summary>
public sealed class InspectAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.Inspect;

    public string LocalizedText => Texts.Get("Inventory/Inspect");

    public bool IsAvailable(ZenkInventoryItem item) => IsThing(item.Definition!);

    public bool IsAvailable(ZenkInventoryItemDefinition definition) => definition.IsIdInGroupedRanges() || IsThing(definition);

    private static bool IsThing(ZenkInventoryItemDefinition definition) =>
        definition.IsHighIdItem()
        || definition.IsId100To199()
        || definition.IsId1000To1999()
        || definition.ForwardedIdTest()
        || definition.IsId3000To3999();

    public void Execute(ZenkInventoryItem item) => InspectController.Instance!.Open(item);

    public void Execute(ZenkInventoryItemDefinition definition)
    {
        if (definition.IsId500To599())
            OpenGiftController.Instance!.Open(definition);
        else if (definition.IsIdInGroupedRanges())
            OpenCaseController.Instance!.Open(definition);
        else
            InspectController.Instance!.Open(definition);
    }
}
