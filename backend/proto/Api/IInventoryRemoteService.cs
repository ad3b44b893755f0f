/*
 * Covers reading the inventory, buying, consuming and equipping items, running recipes and
 * redeeming coupons. Some calls take plain arguments and others a single request message; that
 * shape is part of the contract, so caller and implementation have to change together. The methods
 * with a throwing body need no code in an implementing class.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The player's items and currencies, and all operations on them.</summary>
[RpcService("InventoryRemoteService")]
public interface IInventoryRemoteService
{
    [Rpc("getPlayerInventory")]
    PlayerInventory GetPlayerInventory(CancellationToken ct);

    /// <summary>
    /// Overload for another player, told apart on the wire by its own name. It yields a bare item
    /// array for the given definition ids instead of a PlayerInventory.
    /// </summary>
    [Rpc("getOtherPlayerItems")]
    PlayerInventoryItem[] GetPlayerInventory(string playerId, int[] itemDefinitionIds, CancellationToken ct);

    [Rpc("getInventoryItemDefinitions")]
    InventoryItemDefinition[] GetInventoryItemDefinitions(CancellationToken ct);

    [Rpc("getInventoryItemPropertyDefinitions")]
    InventoryItemPropertyDefinitions[] GetInventoryItemPropertyDefinitions(CancellationToken ct);

    /// <summary>
    /// No price is passed, only the currency, for example 101 for CurrencyIds.Coins, so the amount
    /// to pay has to be worked out by the implementation.
    /// </summary>
    [Rpc("buyInventoryItem")]
    PlayerInventoryItem[] BuyInventoryItem(int inventoryItemId, int quantity, int currencyId, bool toManyItems, CancellationToken ct);

    [Rpc("consumeInventoryItem")]
    PlayerInventoryItem ConsumeInventoryItem(int inventoryItemId, int quantity, CancellationToken ct);

    /// <summary>
    /// Has the same parameters and result as ExchangeInventoryItems below but another wire name.
    /// This is the one that a class must implement, so take care not to swap the two.
    /// </summary>
    [Rpc("executeRecipe")]
    ExchangeResult ExecuteRecipe(string recipeCode, CurrencyAmount[] currencies, int[] inventoryItemIds, CancellationToken ct);

    [Rpc("mountInventoryItem")]
    MountInventoryItemResponse MountInventoryItem(MountInventoryItemRequest request, CancellationToken ct);

    [Rpc("unmountInventoryItem")]
    UnmountInventoryItemResponse UnmountInventoryItem(UnmountInventoryItemRequest request, CancellationToken ct);

    /// <summary>
    /// Takes a batch and returns nothing, so a caller that wants the stored state has to read the
    /// inventory again.
    /// </summary>
    [Rpc("setInventoryItemsProperties")]
    void SetInventoryItemsProperties(InventoryItemProperties[] args, CancellationToken ct);

    /// <summary>
    /// The bits are defined in ItemKeys and can be combined: Seen with EquippedByCt, for example,
    /// is 2 + 4 = 6.
    /// </summary>
    [Rpc("setInventoryItemFlags")]
    void SetInventoryItemFlags(ItemFlags itemFlags, CancellationToken ct);

    [Rpc("activateCoupon")]
    ActivateCouponResponse ActivateCoupon(ActivateCouponRequest request, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("sellInventoryItem")]
    PlayerInventoryItem SellInventoryItem(int inventoryItemId, int quantity, int currencyId, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("exchangeInventoryItems")]
    ExchangeResult ExchangeInventoryItems(string recipeCode, CurrencyAmount[] currencies, int[] inventoryItemIds, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("getRecipeStatus")]
    GetRecipeStatusResponse GetRecipeStatus(GetRecipeStatusRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("transferInventoryItems")]
    PlayerInventoryItem[] TransferInventoryItems(int fromItemId, int toItemId, int quantity, CancellationToken ct) =>
        throw new NotImplementedException();

    /// <summary>
    /// The player id is a nullable long here, while GetPlayerInventory takes it as a string, so one
    /// cannot be passed on as the other without conversion.
    /// </summary>
    [Rpc("tradeInventoryItems")]
    PlayerInventoryItem[] TradeInventoryItems(
        int[] localItemId,
        CurrencyAmount[] localCurrencyAmount,
        long? remotePlayerId,
        int[] remoteItemId,
        CurrencyAmount[] remoteCurrencyAmount,
        CancellationToken ct
    ) => throw new NotImplementedException();

    [Rpc("applyInventoryItem")]
    PlayerInventoryItem ApplyInventoryItem(
        int? consumedItemId,
        int? appliedItemId,
        string appliedPropertyName,
        bool isRemovable,
        CancellationToken ct
    ) => throw new NotImplementedException();

    [Rpc("removeInventoryItemProperty")]
    PlayerInventoryItem RemoveInventoryItemProperty(int? itemId, string propertyName, CancellationToken ct) =>
        throw new NotImplementedException();

    [Rpc("generateCoupon")]
    GenerateCouponResponse GenerateCoupon(GenerateCouponRequest request, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getPlayerCoupons")]
    GetPlayerCouponsResponse GetPlayerCoupons(GetPlayerCouponsRequest request, CancellationToken ct) => throw new NotImplementedException();
}
