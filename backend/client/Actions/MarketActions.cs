/*
 * These actions serve two kinds of entries: requests on the market, and items in the inventory.
 * Their Execute methods return nothing, so they start a task and discard it, and the caller
 * continues before the work is done. Both ways of finding an item on the market end in TradePage,
 * which holds their common text key and checks that the market is open before it loads the trade.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Zenk.Actions;

public enum MarketplaceActionId
{
    CancelRequest = 0,
    FindOnMarketplace = 1,
    Inspect = 2,
}

/// <summary>An action for a request on the market.</summary>
public interface IMarketplaceAction
{
    MarketplaceActionId Id { get; }
    string LocalizedText { get; }

    /// <summary>Continues in the background. Errors are displayed.</summary>
    void Execute(ZenkMarketplaceRequest request);
    bool IsAvailable(ZenkMarketplaceRequest? request);
}

public enum InventoryActionId
{
    Equip = 0,
    Unequip = 1,
    Inspect = 2,
    Buy = 3,
    Open = 4,
    Craft = 5,
    FindOnMarketplace = 6,
    EquipSkinForCt = 7,
    EquipSkinForTr = 8,
    EquipSkinForBoth = 9,
    UnequipSkin = 10,
    Stick = 11,
    StickSticker = 12,
    UnstickSticker = 13,
    UseXpItem = 14,
    EquipCharm = 15,
    UnequipCharm = 16,
    EquipRuriredireCharm = 17,
    UnequipRuriredireCharm = 18,
    Sell = 19,
}

/// <summary>An action for an item that the player owns or could buy.</summary>
public interface IInventoryAction
{
    InventoryActionId Id { get; }
    string LocalizedText { get; }
    void Execute(ZenkInventoryItem item);
    /// <summary>
    /// Takes a definition, where no owned item is at hand. Call it only if the IsAvailable overload
    /// for definitions returned true.
    /// </summary>
    void Execute(ZenkInventoryItemDefinition definition);
    bool IsAvailable(ZenkInventoryItem item);
    bool IsAvailable(ZenkInventoryItemDefinition definition);
}

public sealed class CancelRequestAction : IMarketplaceAction
{
    public MarketplaceActionId Id => MarketplaceActionId.CancelRequest;

    public string LocalizedText => ActionScreens.Current.GetText("Marketplace/CancelRequestAction");

    /// <summary>
    /// The type test is false for null and for any request that is not an open one.
    /// </summary>
    public bool IsAvailable(ZenkMarketplaceRequest? request) => request is ZenkMarketplaceOpenRequest;

    /// <summary>
    /// Returns as soon as the request is under way, so the caller cannot assume that it is already
    /// cancelled.
    /// </summary>
    public void Execute(ZenkMarketplaceRequest request) =>
        _ = ActionScreens.Current.AwaitWithProgress(ZenkMarketplaceService.Instance!.CancelRequest(request.RequestId));
}

public sealed class FindRequestOnMarketplaceAction : IMarketplaceAction
{
    public MarketplaceActionId Id => MarketplaceActionId.FindOnMarketplace;

    public string LocalizedText => ActionScreens.Current.GetText(TradePage.Term);

    public bool IsAvailable(ZenkMarketplaceRequest? request) => true;

    public void Execute(ZenkMarketplaceRequest request) => _ = TradePage.Open(request.ItemDefinitionId);
}

public sealed class FindItemOnMarketplaceAction : IInventoryAction
{
    public InventoryActionId Id => InventoryActionId.FindOnMarketplace;

    public string LocalizedText => ActionScreens.Current.GetText(TradePage.Term);

    /// <summary>
    /// An item without a definition fails the pattern, so its properties are not read. Temporary
    /// items are refused even if their definition can be traded.
    /// </summary>
    public bool IsAvailable(ZenkInventoryItem item) =>
        item.Definition is { CanBeTraded: true } && !item.ItemProperties.GetBoolValue(ItemKeys.Temporary, false);

    /// <summary>
    /// Keeps callers that check first away from the Execute overload below, which throws.
    /// </summary>
    public bool IsAvailable(ZenkInventoryItemDefinition definition) => false;

    public void Execute(ZenkInventoryItem item) => _ = TradePage.Open(item.DefinitionId);

    public void Execute(ZenkInventoryItemDefinition definition) =>
        throw new NotImplementedException("Only an item that somebody has leads to the market");
}

/// <summary>The page of an item on the market.</summary>
public static class TradePage
{
    public const string Term = "Marketplace/FindOnMarketplaceAction";

    /// <summary>Returns false if the page could not be opened. The player is told why.</summary>
    public static async Task<bool> Open(int definitionId)
    {
        var screens = ActionScreens.Current;
        var marketplace = ZenkMarketplaceService.Instance!;
        // The pattern also fails if Settings is null, so missing settings count as a closed
        // market, and the backend is not asked for the trade.
        if (marketplace.Settings is not { Enabled: true })
            screens.ShowMessage("Common/Error", "Marketplace/NotAvailableState");
        else if (await screens.AwaitWithProgress(marketplace.GetTradeAsync(definitionId)) is { } trade)
        {
            screens.OpenTrade(trade);
            return true;
        }
        // Reached in two cases: the market is closed, or the request for the trade gave null. Only
        // an opened page returns true.
        return false;
    }
}
