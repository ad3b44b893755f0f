/*
 * Builds a button for each filter and tracks which filters are selected. A click travels from the
 * item through OnItemToggled to SelectionChanged, while SetSelectedFilters and Deselect update the
 * set and the buttons without raising it, so outer code can mirror a selection without a feedback
 * loop. Initialize has to come first, because both methods ignore filters that have no button. The
 * subclasses supply the typed template.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>Shows the buttons for all filters of one kind.</summary>
public abstract class FilterView<T> : View
    where T : class, IItemDefinitionFilter
{
    private readonly HashSet<T> _selected = [];
    private readonly Dictionary<T, FilterItemView<T>> _items = [];

    /// <summary>Runs when the player has selected (true) or deselected (false) a filter.</summary>
    public Action<T, bool>? SelectionChanged { get; set; }

    protected abstract FilterItemView<T> ItemTemplate { get; }

    public virtual void Initialize(T[] filters)
    {
        ArgumentNullException.ThrowIfNull(filters);
        var pool = new ViewPool<FilterItemView<T>>(ItemTemplate, filters.Length);
        foreach (var filter in filters)
        {
            var item = pool.Get();
            item.Initialize(filter);
            item.Toggled = OnItemToggled;
            // The filters should be distinct: an equal one would replace this entry, and
            // SetSelectedFilters would no longer reach the earlier button.
            _items[filter] = item;
        }
    }

    /// <summary>Selects exactly these filters. Filters of other kinds are ignored.</summary>
    public void SetSelectedFilters(IEnumerable<IItemDefinitionFilter> filters)
    {
        _selected.Clear();
        // Filters without a button are dropped too. With buttons A, B and C and the input B and D,
        // the set becomes B alone, and the loop switches A and C off and B on.
        _selected.UnionWith(filters.OfType<T>().Where(_items.ContainsKey));
        foreach (var (filter, item) in _items)
            item.SetSelected(_selected.Contains(filter));
    }

    public void Deselect(IItemDefinitionFilter filter)
    {
        // A filter of another kind or without a button is ignored, so a caller needn't know which
        // view owns it.
        if (filter is not T own || !_items.TryGetValue(own, out var item))
            return;
        _selected.Remove(own);
        item.SetSelected(false);
    }

    private void OnItemToggled(bool isSelected, T filter)
    {
        if (isSelected)
            _selected.Add(filter);
        else
            _selected.Remove(filter);
        SelectionChanged?.Invoke(filter, isSelected);
    }
}

public sealed class InventoryTypeFilterView : FilterView<WeaponFilter>
{
    [Field]
    private InventoryTypeFilterItemView _template = null!;

    protected override FilterItemView<WeaponFilter> ItemTemplate => _template;
}

public sealed class SkinValueFilterView : FilterView<SkinValueFilter>
{
    [Field]
    private SkinValueFilterItemView _template = null!;

    protected override FilterItemView<SkinValueFilter> ItemTemplate => _template;
}

public sealed class CollectionFilterView : FilterView<CollectionFilter>
{
    [Field]
    private CollectionFilterItemView _template = null!;

    protected override FilterItemView<CollectionFilter> ItemTemplate => _template;
}

public sealed class InventoryCategoryFilterView : FilterView<StatTrackFilter>
{
    [Field]
    private InventoryCategoryFilterItemView _itemView = null!;

    protected override FilterItemView<StatTrackFilter> ItemTemplate => _itemView;
}
