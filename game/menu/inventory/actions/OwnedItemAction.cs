using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Something that can only be done with an item that the player has.</summary>
/// <param name="term">of the menu's entry</param>
public abstract class OwnedItemAction(InventoryActionId id, string term) : IInventoryAction
{
    public InventoryActionId Id => id;

    public virtual string LocalizedText => Texts.Get(term);

    public abstract bool IsAvailable(ZenkInventoryItem item);

    public abstract void Execute(ZenkInventoryItem item);

    public bool IsAvailable(ZenkInventoryItemDefinition definition) => false;

    public void Execute(ZenkInventoryItemDefinition definition) =>
        throw new NotImplementedException($"{id} needs an item that the player has");
}
