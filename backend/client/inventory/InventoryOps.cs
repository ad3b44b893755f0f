namespace Korvanth.Zenk.Inventory.Ops;

/// <summary>One step of a change; the four kinds are below.</summary>
public abstract record Operation;

/// <param name="Amount">Negative to take away.</param>
public sealed record CurrencyAmountOperation(int CurrencyId, float Amount) : Operation;

public sealed record InventoryItemAddOperation(ZenkInventoryItem Item) : Operation;

public sealed record InventoryItemRemoveOperation(int InventoryItemId) : Operation;

public sealed record InventoryItemConsumeOperation(int InventoryItemId, int Quantity) : Operation;

/// <summary>
/// Changes the client's picture of the inventory after the backend has changed the real one: all steps at once, with one event each for
/// items and currencies. To replace an item, remove it first.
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

    /// <summary>Adds a whole reward; either half may be missing.</summary>
    public void Add(IEnumerable<ZenkCurrencyAmount>? currencies, IEnumerable<ZenkInventoryItem>? items)
    {
        foreach (var amount in currencies ?? [])
            AddCurrency(amount.CurrencyId, amount.Value);
        foreach (var item in items ?? [])
            AddItem(item);
    }

    public ZenkInventoryItem GetItem(int itemId) => service.GetInventoryItem(itemId);

    /// <summary>Afterwards the batch is empty and can be used again.</summary>
    public void Apply()
    {
        service.ApplyOperations(_operations);
        _operations.Clear();
    }
}
