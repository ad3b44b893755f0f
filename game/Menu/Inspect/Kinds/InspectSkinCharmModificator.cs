/*
 * Puts the charm from an item's properties on the inspected weapon and takes it off again, using
 * the shared CharmManager. Init has to run first, because Apply and Revert rely on the manager's
 * existence.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Attaches a skin's charm to the inspected weapon.</summary>
public sealed class InspectSkinCharmModificator : Component, IInspectItemModificator
{
    public void Init()
    {
        // A manager that already exists keeps its layer and shaders. Only one created here is set
        // up for the inspection screen.
        if (CharmManager.HasInstance)
            return;
        CharmManager.Create();
        CharmManager.Instance.SetLayer(Layers.InventoryInspect);
        CharmManager.Instance.EnablePbrShaders();
    }

    public void Apply(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties)
    {
        // Comes before the checks, so that an item without a charm does not keep the previous one.
        CharmManager.Instance.DetachCharm();
        if (item is not InspectWeapon weapon || weapon.WeaponMap == null || definition is not SkinDefinition || properties == null)
            return;
        // An id of 0 or less, or none at all, leaves the weapon without a charm.
        if (properties.GetCharmId() is > 0 and var charm)
            CharmManager.Instance.AttachCharm(charm, weapon.WeaponId, weapon.WeaponMap);
    }

    public void Revert(InspectItem item, InventoryItemDefinition definition, ZenkInventoryItemProperties? properties) =>
        CharmManager.Instance.DetachCharm();
}
