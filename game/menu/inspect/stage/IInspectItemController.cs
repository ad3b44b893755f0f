using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Knows how to show one kind of item.</summary>
public interface IInspectItemController
{
    /// <summary>Once.</summary>
    void Init(Camera camera, InspectDisplayMode mode);
    bool CanInspect(InventoryItemDefinition definition);

    /// <summary>It can be shown without loading anything first.</summary>
    bool IsLoaded(InventoryItemDefinition definition);
    IEnumerator Load(InventoryItemDefinition definition);

    /// <summary>Null if it cannot be shown.</summary>
    /// <param name="properties">null for items that the player does not own</param>
    InspectItem? Show(InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
    void Hide(InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
}

/// <summary>Adds to an item what its owner has put on it.</summary>
public interface IInspectItemModificator
{
    /// <summary>Once, after the controllers.</summary>
    void Init();
    void Apply(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
    void Revert(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties);
}

public enum InspectDisplayMode
{
    FullScreen,
    BattlePass,
}
