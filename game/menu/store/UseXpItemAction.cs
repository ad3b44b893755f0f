/*
 * Lets the player use up an experience item from its list of actions. The request runs behind a
 * dialog, then the profile checks the level and a message confirms the success.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Turns an item into experience.</summary>
public sealed class UseXpItemAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.UseXpItem;

    public string LocalizedText => Texts.Get("Inventory/ItemEquip");

    public bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsId800To899();

    public bool IsAvailable(ZenkInventoryItemDefinition definition) => false;

    /// <summary>
    /// Returns to the caller at the first wait, so the item may not be used yet when this call
    /// comes back.
    /// </summary>
    public async void Execute(ZenkInventoryItem item)
    {
        // Null means there is no result to go on with: the level stays unchecked and no success is
        // shown.
        if (await AsyncDialogs.AsyncComplete(InventoryManager.Instance.UseXpItem(item)) == null)
            return;
        // The experience is there already; this raises the level if it is enough.
        ProfileManager.Instance.AddXp(0);
        Dialogs.Message(Texts.Get("Common/Attention"), Texts.Get("Common/Success"));
    }

    public void Execute(ZenkInventoryItemDefinition definition) { }
}
