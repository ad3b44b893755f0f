/*
 * Holds currency amounts, singly as a record or together in a dictionary keyed by currency id,
 * where setting replaces an amount and adding accumulates it.
 */
namespace Korvanth.Zenk.Inventory;

public sealed record ZenkCurrencyAmount(int CurrencyId, float Value);

/// <summary>Amounts by currency. Currencies with an amount of 0 remain.</summary>
public sealed class ZenkCurrencyAmounts : Dictionary<int, float>
{
    public ZenkCurrencyAmounts() { }

    public ZenkCurrencyAmounts(int currencyId, float amount) => SetAmount(currencyId, amount);

    public IEnumerable<ZenkCurrencyAmount> Amounts => this.Select(entry => new ZenkCurrencyAmount(entry.Key, entry.Value));

    public void SetAmount(int currencyId, float amount) => this[currencyId] = amount;

    public bool HasCurrency(int id) => ContainsKey(id);

    /// <summary>
    /// A missing currency counts as 0, so adding -5 to it stores -5.
    /// </summary>
    public void AddAmount(int currencyId, float amount) => this[currencyId] = this.GetValueOrDefault(currencyId) + amount;
}
