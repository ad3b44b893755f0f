/*
 * Holds the sale and purchase figures for one item definition, and compares trades by that
 * definition's id alone, whatever their counts and prices.
 */
using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Marketplace;

/// <summary>The offers and orders for one kind of item.</summary>
public sealed class ZenkMarketplaceTrade(int itemDefinitionId) : IEquatable<ZenkMarketplaceTrade>
{
    public int ItemDefinitionId { get; } = itemDefinitionId;
    public ZenkInventoryItemDefinition? Definition { get; set; }
    public int SalesCount { get; set; }
    public float SalePrice { get; set; }
    public int PurchasesCount { get; set; }
    public float PurchasePrice { get; set; }

    /// <summary>
    /// A null trade gives a null id, which equals no int, so the result is false.
    /// </summary>
    public bool Equals(ZenkMarketplaceTrade? other) => other?.ItemDefinitionId == ItemDefinitionId;

    public override bool Equals(object? other) => Equals(other as ZenkMarketplaceTrade);

    /// <summary>
    /// The id has no setter, so the hash stays stable while counts and prices change.
    /// </summary>
    public override int GetHashCode() => ItemDefinitionId;
}
