namespace Korvanth.Zenk.Inventory.Exceptions;

/// <summary>The inventory does not contain the item, or does not allow the operation.</summary>
public sealed class ZenkInventoryException(string message) : ZenkException(message);
