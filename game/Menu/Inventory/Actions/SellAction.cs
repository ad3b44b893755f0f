using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>Opens the item's page on the market, and there the sale, with a price. The player only has to confirm it.</summary>
public sealed class SellAction() : OwnedItemAction(InventoryActionId.Sell, "Marketplace/Sell")
{
    public override bool IsAvailable(ZenkInventoryItem item) =>
        InventoryActions.GetAction(InventoryActionId.FindOnMarketplace)?.IsAvailable(item) == true;

    public override async void Execute(ZenkInventoryItem item)
    {
        // The menu may be gone by now, because the party's match has begun.
        if (await TradePage.Open(item.DefinitionId))
            TradeController.Instance.IfAlive()?.Sell(item);
    }
}
