namespace Korvanth.Zenk.Inventory.Exceptions;

/// <summary>The inventory does not hold, or does not allow, what was asked of it.</summary>
public sealed class ZenkInventoryException(string message) : ZenkException(message);
