/*
 * Opens an owned container in the gift popup or the case popup, chosen by its id range;
 * IsAvailable limits it to the grouped ranges.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Opens a case, box, pack or gift.</summary>
public sealed class OpenItemAction() : OwnedItemAction(InventoryActionId.Open, "Inventory/Open")
{
    public override bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsIdInGroupedRanges();

    public override void Execute(ZenkInventoryItem item)
    {
        if (item.Definition!.IsId500To599())
        {
            // Returns early, so this action plays neither of the sounds below for a gift.
            OpenGiftController.Instance!.Open(item);
            return;
        }
        OpenCaseController.Instance!.Open(item);
        // Only the sound depends on this range; both kinds use the same popup.
        if (item.Definition!.IsId700To799Or900To999())
            SoundManager.Instance.PlayStickerPackPopupOpen();
        else
            SoundManager.Instance.PlayBoxPopupOpen();
    }
}
