using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>Items whose names contain a text, in capitals or not.</summary>
public sealed class NameFilter(string text) : IItemDefinitionFilter
{
    public string Title => $"\"{TextUtils.CleanText(text)}\"";

    public bool Matches(ZenkInventoryItemDefinition definition) =>
        definition.DisplayName.Contains(text, StringComparison.CurrentCultureIgnoreCase);
}
