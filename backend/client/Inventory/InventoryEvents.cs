namespace Korvanth.Zenk.Inventory.Events;

public sealed record InventoryItemsUpdatedEventArgs;

public sealed record CurrenciesUpdatedEventArgs;

/// <param name="ProductId">The store's id of the product.</param>
public sealed record InAppProcessedEventArgs(string ProductId);

/// <summary>The reward for a watched video, and the compensation for items that the player already had.</summary>
public sealed class AdRewardedEventArgs(
    ZenkCurrencyAmounts currs,
    List<ZenkInventoryItem> items,
    List<ZenkInventoryItem> exItems,
    ZenkCurrencyAmounts exCurrencies
)
{
    public ZenkCurrencyAmounts Currencies { get; } = currs;
    public List<ZenkInventoryItem> Items { get; } = items;
    public List<ZenkInventoryItem> ExchangeItems { get; } = exItems;
    public ZenkCurrencyAmounts ExchangeCurrencies { get; } = exCurrencies;
}
