/*
 * Matches inventory items by comparing their definition id with that of the definition given to
 * the constructor, which rejects null so that Matches can rely on it.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Market.Trade;

/// <summary>Accepts only copies of one item.</summary>
public sealed class ItemDefinitionFilter : IItemSelectFilter
{
    private readonly ZenkInventoryItemDefinition _itemDefinition;

    public ItemDefinitionFilter(ZenkInventoryItemDefinition itemDefinition)
    {
        ArgumentNullException.ThrowIfNull(itemDefinition);
        _itemDefinition = itemDefinition;
    }

    public bool Matches(ZenkInventoryItem item) => item.DefinitionId == _itemDefinition.Id;
}
