/*
 * Keeps a list of filters and a growing pool of views, where view i shows filter i and surplus
 * views are hidden. Add, Remove and SetFilters change the list and then call Refresh, which
 * rebinds the views. A change made directly to Filters stays invisible until the next Refresh.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>Shows the chosen filters side by side. A click removes a filter.</summary>
public sealed class FilterResultsView : View
{
    [Field]
    private FilterResultsItemView _template = null!;

    /// <summary>The number of views that are created in advance. More are created if necessary.</summary>
    [Field]
    private int _poolSize = 20;

    private readonly List<FilterResultsItemView> _views = [];

    public List<IItemDefinitionFilter> Filters { get; } = [];

    /// <summary>Runs after the player has removed a filter.</summary>
    public Action<IItemDefinitionFilter>? FilterRemoved { get; set; }

    public void Initialize()
    {
        _template.Hide();
        while (_views.Count < _poolSize)
            AddView();
    }

    public void Add(IItemDefinitionFilter filter)
    {
        Filters.Add(filter);
        Refresh();
    }

    public void Remove(IItemDefinitionFilter filter)
    {
        Filters.Remove(filter);
        Refresh();
    }

    public void SetFilters(IEnumerable<IItemDefinitionFilter> filters)
    {
        // The copy is taken before Clear, so a caller can pass Filters itself or a query over it
        // without losing the entries.
        IItemDefinitionFilter[] all = [.. filters];
        Filters.Clear();
        Filters.AddRange(all);
        Refresh();
    }

    private void Refresh()
    {
        // With 20 views and 23 filters, three views are added. Views stay in the pool when the
        // list shrinks.
        while (_views.Count < Filters.Count)
            AddView();
        for (var i = 0; i < _views.Count; i++)
        {
            _views[i].SetVisible(i < Filters.Count);
            if (i < Filters.Count)
                Show(_views[i], Filters[i]);
        }
    }

    private void Show(FilterResultsItemView view, IItemDefinitionFilter filter)
    {
        view.SetFilter(filter);
        // Assigning replaces the old handler, so a reused view removes the filter it shows now.
        // FilterRemoved runs after the removal, and a direct call of Remove doesn't raise it.
        view.ClickAction = () =>
        {
            Remove(filter);
            FilterRemoved?.Invoke(filter);
        };
    }

    private void AddView()
    {
        var view = Clone(_template, _template.Transform.Parent);
        view.Hide();
        _views.Add(view);
    }
}
