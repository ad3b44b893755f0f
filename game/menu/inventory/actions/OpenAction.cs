using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>For all containers.</summary>
public sealed class OpenAction() : OwnedItemAction(InventoryActionId.Open, "Inventory/Open")
{
    public override bool IsAvailable(ZenkInventoryItem item) => item.Definition!.IsIdInGroupedRanges() && !item.Definition!.IsId500To599();

    public override void Execute(ZenkInventoryItem item)
    {
        OpenCaseController.Instance!.Open(item);
        if (item.Definition!.IsId700To799Or900To999())
            SoundManager.Instance.PlayStickerPackPopupOpen();
        else
            SoundManager.Instance.PlayBoxPopupOpen();
    }
}
