/*
 * Sorts the items for the inventory page by first applying InventoryItemComparer and then, for two
 * of the orders, a second sort on top.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>How the inventory page is sorted.</summary>
public enum InventoryOrder
{
    /// <summary>New items first, then by kind and rarity.</summary>
    NewFirst,
    Rarest,
    Name,
}

public static class InventoryOrderExtensions
{
    public static IEnumerable<ZenkInventoryItem> Sort(this InventoryOrder order, IEnumerable<ZenkInventoryItem> items)
    {
        // LINQ sorts are stable, so this order decides ties in the second sort: two items of equal
        // skin value stay as the comparer placed them.
        var sorted = items.OrderDescending(new InventoryItemComparer(flaggedFirst: true));
        return order switch
        {
            InventoryOrder.Rarest => sorted.OrderByDescending(item => item.Definition!.GetSkinValue()),
            InventoryOrder.Name => sorted.OrderBy(item => item.Definition!.DisplayName, StringComparer.CurrentCulture),
            _ => sorted,
        };
    }
}
