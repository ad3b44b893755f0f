/*
 * Works on definitions only: the overloads for an owned item report false and throw, while a
 * definition with at least one entry in BuyPrice can be opened in the purchase popup.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Opens the purchase of an item from the shop.</summary>
public sealed class BuyAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.Buy;

    public string LocalizedText => Texts.Get("Inventory/PurchaseDialogBuy");

    public bool IsAvailable(ZenkInventoryItem item) => false;

    public bool IsAvailable(ZenkInventoryItemDefinition definition) => definition.BuyPrice.Count > 0;

    public void Execute(ZenkInventoryItem item) => throw new NotImplementedException("The player has this item");

    public void Execute(ZenkInventoryItemDefinition definition) => BuyCaseController.Instance!.Open(definition);
}
