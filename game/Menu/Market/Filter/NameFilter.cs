using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>Accepts items whose name contains a text. Upper and lower case are equal.</summary>
public sealed class NameFilter(string text) : IItemDefinitionFilter
{
    public string Title => $"\"{TextUtils.CleanText(text)}\"";

    public bool Matches(ZenkInventoryItemDefinition definition) =>
        definition.DisplayName.Contains(text, StringComparison.CurrentCultureIgnoreCase);
}
