/*
 * Describes what a reward or a recipe would give, as arrays of item definition amounts and
 * currency amounts that start empty and can be replaced by whoever fills them.
 */
namespace Korvanth.Zenk.Inventory;

public sealed class ZenkItemDefinitionAmount(int itemDefinitionId, int value)
{
    public int ItemDefinitionId { get; } = itemDefinitionId;
    public int Value { get; } = value;
}

/// <summary>A possible result of a recipe.</summary>
public sealed class ZenkExchangeResult
{
    public ZenkItemDefinitionAmount[] Items { get; set; } = [];
    public ZenkCurrencyAmount[] Currencies { get; set; } = [];
}

public sealed class ZenkRecipeInfo
{
    public string Recipe { get; set; } = "";
    public ZenkExchangeResult[] Results { get; set; } = [];
}

/// <summary>A future reward. The items do not exist yet, so it contains their definitions.</summary>
public sealed class ZenkRewardInfo
{
    public ZenkItemDefinitionAmount[] Items { get; set; } = [];
    public ZenkCurrencyAmount[] Currencies { get; set; } = [];
    public ZenkRecipeInfo[] Recipes { get; set; } = [];

    /// <summary>
    /// A recipe entry counts even if its Results are empty, so such a reward is not empty.
    /// </summary>
    public bool IsEmpty => Items.Length == 0 && Currencies.Length == 0 && Recipes.Length == 0;

    /// <summary>
    /// Returns the first match, so a currency listed twice gives only its first amount and not a
    /// sum. Null if it is absent.
    /// </summary>
    public ZenkCurrencyAmount? GetCurrencyAmount(int currencyId) => Array.Find(Currencies, amount => amount.CurrencyId == currencyId);

    public bool HasCurrencyAmount(int currencyId) => GetCurrencyAmount(currencyId) != null;
}
