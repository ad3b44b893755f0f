using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Uses an item that gives experience.</summary>
public sealed class UseXpItemAction() : OwnedItemAction(InventoryActionId.UseXpItem, "Inventory/ItemEquip")
{
    public override bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsId800To899();

    public override async void Execute(ZenkInventoryItem item)
    {
        if (await AsyncDialogs.AsyncComplete(InventoryManager.Instance.UseXpItem(item)) == null)
            return;
        // The backend has already added the experience. This only checks whether the player has reached the next level.
        ProfileManager.Instance.AddXp(0);
        Dialogs.Message(Texts.Get("Common/Attention"), Texts.Get("Common/Success"));
    }
}
