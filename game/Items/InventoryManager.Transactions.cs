/*
 * Reads balances and prices, and turns purchases, drops, openings, crafting and sticker changes
 * into calls on the backend client. Most recipe methods only choose a recipe code and go through
 * Execute, which reduces the consumed items to their ids. Nothing here raises InventoryUpdated or
 * CurrenciesUpdated; those events come from the listeners that Subscribe registers on the same
 * client. The methods use the client without checking for it, so the player must be signed in.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>Buying, opening and crafting. Each method is one request to the backend. The caller shows its errors.</summary>
public sealed partial class InventoryManager
{
    public float GetCurrencyAmount(int currencyId) => ZenkInventoryService.Instance!.GetCurrencyAmount(currencyId);

    public float GetCurrencyAmount(Currency currency) => GetCurrencyAmount((int)currency);

    public float GetCoins() => GetCurrencyAmount(Currency.Coins);

    public float GetGold() => GetCurrencyAmount(Currency.Gold);

    /// <summary>
    /// A player in debt fails even for an amount of 0, because -5 &gt;= 0 is false.
    /// </summary>
    public bool HasEnoughGold(int amount) => GetGold() >= amount;

    public bool IsSoldForCoins(ZenkInventoryItemDefinition definition) => definition.BuyPrice.ContainsKey((int)Currency.Coins);

    public bool IsSoldForGold(ZenkInventoryItemDefinition definition) => definition.BuyPrice.ContainsKey((int)Currency.Gold);

    /// <summary>Returns coins if the item is sold for coins and for gold.</summary>
    public Currency GetPurchaseCurrency(ZenkInventoryItemDefinition definition) =>
        IsSoldForCoins(definition) ? Currency.Coins
        : IsSoldForGold(definition) ? Currency.Gold
        : throw new InvalidOperationException($"Item {definition.Id} is not for sale");

    /// <summary>
    /// The definition must have a price in this currency. At a price of 50, a count of 3 gives 150.
    /// </summary>
    public float GetPrice(ZenkInventoryItemDefinition definition, int currencyId, int count) => definition.BuyPrice[currencyId] * count;

    /// <summary>
    /// Throws for an item that is not for sale, because GetPurchaseCurrency does. An item sold for
    /// both currencies is compared with the coins only, so a player with enough gold but too few
    /// coins gets false. A balance equal to the price is enough.
    /// </summary>
    public bool CanBuy(ZenkInventoryItemDefinition definition, int count)
    {
        var currency = GetPurchaseCurrency(definition);
        return GetCurrencyAmount(currency) >= GetPrice(definition, (int)currency, count);
    }

    /// <summary>
    /// Pays in the currency that CanBuy checks, so both must keep using GetPurchaseCurrency. The
    /// balance is not compared here.
    /// </summary>
    public Task<ZenkInventoryItem[]> Buy(ZenkInventoryItemDefinition definition, int count) =>
        ZenkInventoryService.Instance!.BuyInventoryItems(definition.Id, count, (int)GetPurchaseCurrency(definition), toManyItems: true);

    public Task<ZenkInventoryResult> DropInGame() => Execute(RecipeCodes.DropInGame);

    public Task<ZenkInventoryResult> DropInGamePro() => Execute(RecipeCodes.DropInGamePro);

    public Task<ZenkInventoryResult> DropInGameRanked() => Execute(RecipeCodes.DropInGameRanked);

    public Task<ZenkInventoryResult> DropOnLevel() => Execute(RecipeCodes.DropOnLevel);

    public Task<ZenkInventoryResult> DropOnBonus() => Execute(RecipeCodes.DropOnBonus);

    public Task<ZenkInventoryResult> GoodGameReward(int number) => Execute(RecipeCodes.GoodGame(number));

    public Task<ZenkInventoryResult> GoodGameRewardRanked(int number) => Execute(RecipeCodes.GoodGameRanked(number));

    /// <summary>
    /// Calls the client directly because this recipe consumes gold instead of items, while Execute
    /// passes an empty list of currencies.
    /// </summary>
    public Task<ZenkInventoryResult> ExchangeGold() =>
        ZenkInventoryService.Instance!.ExecuteRecipe(
            RecipeCodes.ExchangeGold,
            new ZenkCurrencyAmounts((int)Currency.Gold, GoldExchangeAmount),
            inventoryItemIds: []
        );

    /// <summary>Opens a case, box or pack. The item that was in it is the first one of the result.</summary>
    public Task<ZenkInventoryResult> OpenCase(ZenkInventoryItem item) => ExecuteLogged(RecipeCodes.OpenCase(item.DefinitionId), item);

    public Task<ZenkInventoryResult> OpenGift(ZenkInventoryItem item) => Execute(RecipeCodes.OpenGift(item.DefinitionId), item);

    /// <summary>
    /// The recipe code comes from the game's own definition. Get throws KeyNotFoundException if the
    /// item is of another type.
    /// </summary>
    public Task<ZenkInventoryResult> UseXpItem(ZenkInventoryItem item) =>
        Execute(Get<XpItemDefinition>(item.DefinitionId).RecipeCode, item);

    /// <summary>
    /// Exchanges ten skins of the same rarity for one of the next rarity. Either all or none of them have a kill counter.
    /// </summary>
    public Task<ZenkInventoryResult> Craft(ZenkInventoryItem[] items)
    {
        ArgumentNullException.ThrowIfNull(items);
        // This method is not async, so a wrong count throws at the call itself and not when the
        // task is awaited.
        if (items.Length != CraftItemsCount)
            throw new ArgumentException($"Invalid items count, expected {CraftItemsCount} actual {items.Length}");
        // One random item decides the recipe for all ten. Rarity and kill counter must therefore
        // be the same in all of them, but collections may differ: with seven skins of one
        // collection and three of another, either can be picked.
        return ExecuteLogged(GetCraftRecipeCode(items.RandomElement()!.Definition!), items);
    }

    private string GetCraftRecipeCode(ZenkInventoryItemDefinition definition) =>
        RecipeCodes.Craft((Rarity)definition.GetSkinValue(), definition.GetCollection().ToString(), IsStatTrack(definition.Id));

    private static Task<ZenkInventoryResult> ExecuteLogged(string recipe, params ZenkInventoryItem[] consumed)
    {
        _log.Info(recipe);
        return Execute(recipe, consumed);
    }

    /// <summary>
    /// Without consumed items, as for the drops, both lists are empty and the recipe code alone
    /// describes the request.
    /// </summary>
    private static Task<ZenkInventoryResult> Execute(string recipe, params ZenkInventoryItem[] consumed) =>
        ZenkInventoryService.Instance!.ExecuteRecipe(recipe, [], [.. consumed.Select(item => item.Id)]);

    /// <param name="position">The place on the weapon, from 1.</param>
    public Task ApplySticker(ZenkInventoryItem skinItem, ZenkInventoryItem stickerItem, int position)
    {
        ArgumentNullException.ThrowIfNull(skinItem, "skinItemId");
        ArgumentNullException.ThrowIfNull(stickerItem, "stickerItemId");
        // Places count from 1, so 0 is rejected and StickerMaxCount is the last valid one.
        if (position is < 1 or > StickerMaxCount)
            throw new ArgumentException($"Invalid position {position}");
        // The sticker is the item being mounted and the skin is its target, so the order of the
        // two ids matters. The place is sent as a property key, which RemoveSticker builds in the
        // same way.
        return ZenkInventoryService.Instance!.MountInventoryItemAsync(stickerItem.Id, skinItem.Id, ItemKeys.Sticker(position));
    }

    public Task RemoveSticker(ZenkInventoryItem skinItem, int position) =>
        ZenkInventoryService.Instance!.UnmountInventoryItemAsync(skinItem.Id, ItemKeys.Sticker(position));

    /// <summary>Adds a kill to the item's counter and returns the new value. It is sent to the backend after the match.</summary>
    public int IncrementStatTrackValue(int itemId)
    {
        var service = ZenkInventoryService.Instance!;
        // The count starts from the value that the client holds, so 41 is stored and returned as
        // 42.
        var value = service.GetInventoryItem(itemId).ItemProperties.GetStatTrackValue() + 1;
        service.SetInventoryItemProperty(itemId, ItemKeys.StatTrackValue, value);
        return value;
    }

    public Task GiveAdReward() => ZenkInventoryService.Instance!.GiveAdReward(RecipeCodes.AdPrize);

    /// <summary>
    /// Asks only for the badge ids that the game has definitions for, so the result needs no filter
    /// for unknown badges.
    /// </summary>
    public Task<ZenkInventoryItem[]> GetFriendInventoryBadges(string playerId) =>
        ZenkInventoryService.Instance!.GetFriendInventoryItemsByIdAsync(
            playerId,
            [.. _itemDefinitions.Values.OfType<BadgeDefinition>().Select(badge => badge.NumId)]
        );
}
