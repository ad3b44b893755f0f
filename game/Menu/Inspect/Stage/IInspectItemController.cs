using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Shows one kind of item on the inspection screen.</summary>
public interface IInspectItemController
{
    /// <summary>Called once, before all other methods.</summary>
    void Init(Camera camera, InspectDisplayMode mode);
    bool CanInspect(InventoryItemDefinition definition);

    /// <summary>True if the item can be shown without calling <see cref="Load"/> first.</summary>
    bool IsLoaded(InventoryItemDefinition definition);
    IEnumerator Load(InventoryItemDefinition definition);

    /// <summary>Returns the item's model, or null if it can't be shown.</summary>
    /// <param name="properties">Null if the player does not own the item.</param>
    InspectItem? Show(InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
    void Hide(InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
}

/// <summary>Adds something to a shown item, such as its stickers.</summary>
public interface IInspectItemModificator
{
    /// <summary>Called once, after the controllers were initialized.</summary>
    void Init();
    void Apply(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
    void Revert(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
}

public enum InspectDisplayMode
{
    FullScreen,
    BattlePass,
}
