/*
 * Holds whole amounts of coins and gold and a list of item definitions, in which a repeated id
 * means several items.
 */
namespace Korvanth.Zenk.Server.Inventory;

/// <summary>An amount of currencies and kinds of items, used for prices and rewards.</summary>
internal sealed record Bundle(int Coins = 0, int Gold = 0, params int[] Items)
{
    /// <summary>
    /// A currency with amount 0 is left out, so it is neither shown nor booked.
    /// </summary>
    public IEnumerable<CurrencyAmount> Money
    {
        get
        {
            if (Coins > 0)
                yield return new CurrencyAmount { CurrencyId = CurrencyIds.Coins, Value = Coins };
            if (Gold > 0)
                yield return new CurrencyAmount { CurrencyId = CurrencyIds.Gold, Value = Gold };
        }
    }

    /// <summary>
    /// Repeated ids are combined: 401, 401, 301 becomes 401 twice and 301 once.
    /// </summary>
    public RewardInfo Describe() =>
        new()
        {
            Currencies = { Money },
            Items =
            {
                Items
                    .CountBy(id => id)
                    .Select(item => new InventoryItemAmount { InventoryItemDefinitionId = item.Key, Value = item.Value }),
            },
        };
}
