using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The base of actions that need an item that the player owns.</summary>
/// <param name="term">The key of the text in the menu.</param>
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
