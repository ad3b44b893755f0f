/*
 * Orders two trades by sale price, or by the category ranks in _categories for any order field but
 * Price, and puts null after a trade.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>Compares trades by price or rarity. Items that nobody sells come last, in ascending and in descending lists.</summary>
public sealed class TradeComparer(OrderField orderField, OrderType orderType) : IComparer<ZenkMarketplaceTrade>
{
    private static readonly CategoryOrder _categories = new()
    {
        Ids3000 = 11,
        KnifeSkins = 10,
        Charms = 9,
        WeaponSkins = 8,
        Ids1000 = 7,
        Ids100 = 6,
        Ids800 = 5,
        Ids500 = 4,
        Ids301 = 3,
        Ids700And900 = 2,
        Ids401 = 1,
    };

    public int Compare(ZenkMarketplaceTrade? a, ZenkMarketplaceTrade? b)
    {
        if (a == null || b == null)
            return (a == null).CompareTo(b == null);
        if (orderField != OrderField.Price)
            return InventoryItemComparer.CompareDefinitions(a.Definition!, b.Definition!, _categories);
        var (isAOffered, isBOffered) = (a.SalesCount > 0, b.SalesCount > 0);
        if (isAOffered && isBOffered)
            return a.SalePrice.CompareTo(b.SalePrice);
        // Example: a has offers and b has none. Ascending gives false.CompareTo(true) = -1,
        // descending gives 1, which OrderDescending reverses, so a leads both times. Two items
        // without offers are equal.
        return orderType == OrderType.Asc ? isBOffered.CompareTo(isAOffered) : isAOffered.CompareTo(isBOffered);
    }
}
