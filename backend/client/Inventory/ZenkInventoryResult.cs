namespace Korvanth.Zenk.Inventory;

/// <summary>An amount of a statistic.</summary>
public sealed class ZenkStatAmount
{
    public string StatId { get; }
    public int IntValue { get; }
    public float FloatValue { get; }
    public long LongValue { get; }

    public bool IsInt { get; }
    public bool IsFloat { get; }
    public bool IsLong { get; }

    public ZenkStatAmount(string statId, int value) => (StatId, IntValue, IsInt) = (statId, value, true);

    public ZenkStatAmount(string statId, float value) => (StatId, FloatValue, IsFloat) = (statId, value, true);

    public ZenkStatAmount(string statId, long value) => (StatId, LongValue, IsLong) = (statId, value, true);
}

/// <summary>Everything that the player has received from a recipe.</summary>
/// <param name="stats">Null if the result has none. A statistic of an unknown kind is null in the list.</param>
public sealed class ZenkInventoryResult(ZenkCurrencyAmounts currencies, ZenkInventoryItem[] inventoryItems, ZenkStatAmount?[]? stats)
{
    public ZenkInventoryItem[] InventoryItems { get; } = inventoryItems;
    public ZenkStatAmount?[]? Stats { get; } = stats;
    public ZenkCurrencyAmounts Currencies { get; } = currencies;

    public bool HasCurrencies => Currencies.Count > 0;
}
