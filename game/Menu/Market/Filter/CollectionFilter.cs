/*
 * Accepts the item definitions of one skin collection. Its title is the collection's display name,
 * or the value's own text if there is no definition.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Market.Filter;

public sealed class CollectionFilter(SkinCollection collection) : IItemDefinitionFilter
{
    /// <summary>Null if the game does not know the collection.</summary>
    public CollectionDefinition? Definition => InventoryManager.Instance.GetCollectionDefinition(collection);

    public string Title => Definition?.DisplayName ?? collection.ToString();

    public bool Matches(ZenkInventoryItemDefinition definition) => definition.GetCollection() == collection;
}
