/*
 * Equips and unequips medals, skins and gloves. WearAction seals Execute and hands the task from
 * Change to AsyncDialogs.AsyncComplete, so a subclass supplies only its condition and its change.
 * The skin actions for one or both teams share EquipSkinAction and differ in the team they pass to
 * it.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The base of all actions that equip or unequip an item.</summary>
public abstract class WearAction(InventoryActionId id, string term) : OwnedItemAction(id, term)
{
    protected static InventoryManager Manager => InventoryManager.Instance;

    protected abstract Task Change(ZenkInventoryItem item);

    /// <summary>
    /// As async void it returns to the caller at the first pending await, so the caller can't wait
    /// for the change or catch its failure.
    /// </summary>
    public sealed override async void Execute(ZenkInventoryItem item) => await AsyncDialogs.AsyncComplete(Change(item));
}

/// <summary>Equips a medal.</summary>
public sealed class EquipAction() : WearAction(InventoryActionId.Equip, "Inventory/ItemEquip")
{
    public override bool IsAvailable(ZenkInventoryItem item) => Manager.IsBadge(item.Definition!) && !item.CheckItemState();

    /// <summary>
    /// This is the same toggle that UnequipAction calls. IsAvailable decides the direction, so
    /// running it on a worn medal would take the medal off.
    /// </summary>
    protected override Task Change(ZenkInventoryItem item) => Manager.ToggleEquip(item);
}

/// <summary>Unequips a medal.</summary>
public sealed class UnequipAction() : WearAction(InventoryActionId.Unequip, "Inventory/ItemUnequip")
{
    public override bool IsAvailable(ZenkInventoryItem item) => Manager.IsBadge(item.Definition!) && item.CheckItemState();

    protected override Task Change(ZenkInventoryItem item) => Manager.ToggleEquip(item);
}

/// <summary>Equips a skin or gloves.</summary>
/// <param name="team"><see cref="Team.None"/> means both teams.</param>
public abstract class EquipSkinAction(InventoryActionId id, Team team) : WearAction(id, "Inventory/ItemEquip")
{
    public override bool IsAvailable(ZenkInventoryItem item) => !item.HasFlag(team) && Manager.IsAvailableForTeam(item.Definition!, team);

    protected override Task Change(ZenkInventoryItem item)
    {
        SoundManager.Instance.PlayEquipSkin();
        return Manager.Equip(item, team);
    }
}

public sealed class EquipSkinForCtAction() : EquipSkinAction(InventoryActionId.EquipSkinForCt, Team.Ct)
{
    /// <summary>
    /// The three equip actions share one base text, so the suffix tells the entries for a single
    /// team apart.
    /// </summary>
    public override string LocalizedText => base.LocalizedText + " CT";
}

public sealed class EquipSkinForTrAction() : EquipSkinAction(InventoryActionId.EquipSkinForTr, Team.Tr)
{
    public override string LocalizedText => base.LocalizedText + " TR";
}

public sealed class EquipSkinForBothAction() : EquipSkinAction(InventoryActionId.EquipSkinForBoth, Team.None)
{
    /// <summary>
    /// Once one team wears the item this entry disappears, and the action for the other team can
    /// still be offered.
    /// </summary>
    public override bool IsAvailable(ZenkInventoryItem item) => !item.IsEquippedForAnyTeam() && base.IsAvailable(item);
}

public sealed class UnequipSkinAction() : WearAction(InventoryActionId.UnequipSkin, "Inventory/ItemUnequip")
{
    public override bool IsAvailable(ZenkInventoryItem item) =>
        (Manager.IsGloves(item.Definition!) || Manager.IsSkin(item.Definition!)) && item.IsEquippedForAnyTeam();

    /// <summary>
    /// Passes Team.None whichever team wears the item, so one unequip action is enough.
    /// </summary>
    protected override Task Change(ZenkInventoryItem item) => Manager.Unequip(item, Team.None);
}
