namespace Korvanth.Zenk.Inventory.Ops;

/// <summary>A single change. The four kinds are below.</summary>
public abstract record Operation;

/// <param name="Amount">Negative to subtract.</param>
public sealed record CurrencyAmountOperation(int CurrencyId, float Amount) : Operation;

public sealed record InventoryItemAddOperation(ZenkInventoryItem Item) : Operation;

public sealed record InventoryItemRemoveOperation(int InventoryItemId) : Operation;

public sealed record InventoryItemConsumeOperation(int InventoryItemId, int Quantity) : Operation;

/// <summary>
/// Updates the local inventory after the backend has changed the real one. All changes are applied at once, with one event for items and
/// one for currencies. To replace an item, remove it first.
/// </summary>
public sealed class InventoryOps(ZenkInventoryService service)
{
    private readonly List<Operation> _operations = [];

    public void AddCurrency(int currencyId, float amount) => _operations.Add(new CurrencyAmountOperation(currencyId, amount));

    public void RemoveCurrency(int currencyId, float amount) => _operations.Add(new CurrencyAmountOperation(currencyId, -amount));

    public void AddItem(ZenkInventoryItem inventoryItem)
    {
        ArgumentNullException.ThrowIfNull(inventoryItem);
        _operations.Add(new InventoryItemAddOperation(inventoryItem));
    }

    public void RemoveItem(int inventoryItemId) => _operations.Add(new InventoryItemRemoveOperation(inventoryItemId));

    public void ConsumeItem(int inventoryItemId, int count) => _operations.Add(new InventoryItemConsumeOperation(inventoryItemId, count));

    /// <summary>Adds a whole reward. Both parts are optional.</summary>
    public void Add(IEnumerable<ZenkCurrencyAmount>? currencies, IEnumerable<ZenkInventoryItem>? items)
    {
        foreach (var amount in currencies ?? [])
            AddCurrency(amount.CurrencyId, amount.Value);
        foreach (var item in items ?? [])
            AddItem(item);
    }

    public ZenkInventoryItem GetItem(int itemId) => service.GetInventoryItem(itemId);

    /// <summary>Afterwards the object is empty and can be reused.</summary>
    public void Apply()
    {
        service.ApplyOperations(_operations);
        _operations.Clear();
    }
}
