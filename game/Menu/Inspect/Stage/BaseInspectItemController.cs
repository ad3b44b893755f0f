/*
 * Connects the untyped controller interface, through which the stage calls, to methods that take
 * one definition class. Only CanInspect tests the class; the other calls cast and throw on a
 * foreign definition, so a controller must be picked with CanInspect first. Derived classes have
 * to supply Init and Show and override the rest where needed.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The base of controllers that show items of one definition class.</summary>
public abstract class BaseInspectItemController<TDefinition> : Component, IInspectItemController
    where TDefinition : InventoryItemDefinition
{
    public abstract void Init(Camera camera, InspectDisplayMode mode);

    bool IInspectItemController.CanInspect(InventoryItemDefinition definition) => definition is TDefinition own && CanInspect(own);

    bool IInspectItemController.IsLoaded(InventoryItemDefinition definition) => IsLoaded((TDefinition)definition);

    IEnumerator IInspectItemController.Load(InventoryItemDefinition definition) => Load((TDefinition)definition);

    InspectItem? IInspectItemController.Show(InventoryItemDefinition definition, ZenkInventoryItemProperties? properties) =>
        Show((TDefinition)definition, properties);

    void IInspectItemController.Hide(InventoryItemDefinition definition, ZenkInventoryItemProperties? properties) =>
        Hide((TDefinition)definition, properties);

    protected virtual bool CanInspect(TDefinition definition) => true;

    /// <summary>
    /// By default nothing has to be loaded. A class that loads on demand overrides this together
    /// with Load, since Load is only run when this returns false.
    /// </summary>
    protected virtual bool IsLoaded(TDefinition definition) => true;

    protected virtual IEnumerator Load(TDefinition definition)
    {
        yield break;
    }

    protected abstract InspectItem? Show(TDefinition definition, ZenkInventoryItemProperties? properties);

    protected virtual void Hide(TDefinition definition, ZenkInventoryItemProperties? properties) { }

    /// <summary>Creates an item from its template, as a hidden child of the camera.</summary>
    protected static TItem Place<TItem>(TItem template, Camera camera, Func<float> offset)
        where TItem : InspectItem
    {
        var item = Clone(template, camera.Transform);
        item.Init();
        // A function and not a number, so the offset is read again each time the item is placed.
        item.OffsetProvider = offset;
        item.SceneObject.SetActive(false);
        return item;
    }
}
