/*
 * Keeps one working list of chosen filters and shows it in the selection views and the results
 * view. Open copies the active filters into the list, and OnOpen passes it to the views. After
 * that, toggles go through OnFilterToggled, which updates the list, the results and the item count
 * on the apply button. Applying hands the list to FiltersApplied and closes the panel. Closing
 * clears the list, so leaving with the back button discards the changes.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>The panel for choosing filters. The list of trades changes only when the player applies them.</summary>
public sealed class FilterController : TabController<FilterController>
{
    /// <summary>
    /// The collections offered in the panel, passed to their view in this order. One that is not
    /// listed here gets no filter there.
    /// </summary>
    private static readonly SkinCollection[] _collections =
    [
        SkinCollection.Assistance,
        SkinCollection.Nameless,
        SkinCollection.Origin,
        SkinCollection.Furious,
        SkinCollection.Rival,
        SkinCollection.Event2Years,
        SkinCollection.Competitive,
        SkinCollection.Fable,
        SkinCollection.Halloween_2019,
        SkinCollection.NewYear2020,
        SkinCollection.Scorpion,
        SkinCollection.Rainbow,
        SkinCollection.Project_Z9,
        SkinCollection.Revival,
        SkinCollection.Halloween_2020,
        SkinCollection.New_Year_2021,
        SkinCollection.Event4Years,
        SkinCollection.Travelers_Bag,
    ];

    [Field]
    private CloseButton _backButton = null!;

    [Field]
    private InventoryTypeFilterView _inventoryTypeFilterView = null!;

    [Field]
    private SkinValueFilterView _skinValueFilterView = null!;

    [Field]
    private CollectionFilterView _collectionFilterView = null!;

    [Field]
    private InventoryCategoryFilterView _categoryFilterView = null!;

    [Field]
    private FilterResultsView _filterResultsView = null!;

    [Field]
    private NameFilterView _nameFilterView = null!;

    [Field]
    private Button _resetButton = null!;

    [Field]
    private ButtonEx _applyButton = null!;

    /// <summary>
    /// This same instance goes to the views, CountItems and FiltersApplied. It is emptied and
    /// refilled, never replaced.
    /// </summary>
    private readonly List<IItemDefinitionFilter> _selectedFilters = [];

    /// <summary>Receives the chosen filters. The handler must copy the list, because it is cleared afterwards.</summary>
    public Action<List<IItemDefinitionFilter>>? FiltersApplied { get; set; }

    /// <summary>Returns how many items match the filters.</summary>
    public Func<List<IItemDefinitionFilter>, int>? CountItems { get; set; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _inventoryTypeFilterView.Initialize(GetWeaponFilters());
        _skinValueFilterView.Initialize([
            .. Enum.GetValues<SkinValue>().Where(v => v != SkinValue.None).Select(v => new SkinValueFilter(v)),
        ]);
        _collectionFilterView.Initialize(Array.ConvertAll(_collections, collection => new CollectionFilter(collection)));
        _categoryFilterView.Initialize([new(SkinVariant.Default), new(SkinVariant.StatTrack)]);
        _filterResultsView.Initialize();
        _nameFilterView.Initialize();

        _inventoryTypeFilterView.SelectionChanged = OnFilterToggled;
        _skinValueFilterView.SelectionChanged = OnFilterToggled;
        _collectionFilterView.SelectionChanged = OnFilterToggled;
        _categoryFilterView.SelectionChanged = OnFilterToggled;
        // The name view reports adding and removing through two separate callbacks, so the flag is
        // supplied here.
        _nameFilterView.NameFilterAdded = filter => OnFilterToggled(filter, true);
        _nameFilterView.NameFilterRemoved = filter => OnFilterToggled(filter, false);
        _filterResultsView.FilterRemoved = Drop;
        _backButton.ClickAction = Close;
        _resetButton.Clicked += OnResetClick;
        _applyButton.Clicked += OnApplyClick;
    }

    private static WeaponFilter[] GetWeaponFilters() =>
        [.. WeaponResources.LoadAllBaseParameters().Where(p => p.Id != WeaponId.Knife).Select(p => new WeaponFilter(p))];

    /// <summary>Opens the panel with the active filters selected.</summary>
    public void Open(IEnumerable<IItemDefinitionFilter> filters)
    {
        // The list must be filled before Open, because OnOpen reads it to select the filters. The
        // argument must not be this list itself, since Clear would empty it before it is copied.
        _selectedFilters.Clear();
        _selectedFilters.AddRange(filters);
        Open();
    }

    protected override void OnOpen() => SetSelectedFilters();

    protected override void OnClose() => _selectedFilters.Clear();

    /// <summary>Deselects a filter that was removed elsewhere.</summary>
    public void Drop(IItemDefinitionFilter filter)
    {
        // The filter does not tell which view it came from, so each of these four is asked to
        // deselect it. The direct call of OnFilterToggled at the end also covers a filter that
        // belongs to none of them, such as one from the name view.
        _inventoryTypeFilterView.Deselect(filter);
        _skinValueFilterView.Deselect(filter);
        _collectionFilterView.Deselect(filter);
        _categoryFilterView.Deselect(filter);
        OnFilterToggled(filter, false);
    }

    private void SetSelectedFilters()
    {
        // Sets the views from the whole list, where OnFilterToggled changes one filter at a time.
        // Opening and resetting need this, because they change the list without any toggle.
        _inventoryTypeFilterView.SetSelectedFilters(_selectedFilters);
        _skinValueFilterView.SetSelectedFilters(_selectedFilters);
        _collectionFilterView.SetSelectedFilters(_selectedFilters);
        _categoryFilterView.SetSelectedFilters(_selectedFilters);
        _filterResultsView.SetFilters(_selectedFilters);
        ShowItemCount();
    }

    private void OnFilterToggled(IItemDefinitionFilter filter, bool isSelected)
    {
        if (isSelected)
        {
            _selectedFilters.Add(filter);
            _filterResultsView.Add(filter);
        }
        else
        {
            // Removing a filter that is not in the list does nothing, so a repeated removal does
            // not disturb the others.
            _selectedFilters.Remove(filter);
            _filterResultsView.Remove(filter);
        }
        ShowItemCount();
    }

    private void ShowItemCount()
    {
        // The count is taken after the list has changed, so it includes the filter just toggled.
        // Without a handler the button keeps its text.
        if (CountItems != null)
            _applyButton.Label!.Text = TextUtils.Format(Texts.Get("Marketplace/ApplyFilterButton"), CountItems(_selectedFilters));
    }

    private void OnApplyClick()
    {
        // The handler has to run before Close, because OnClose empties the list and the handler
        // would receive no filters.
        FiltersApplied?.Invoke(_selectedFilters);
        Close();
    }

    private void OnResetClick()
    {
        // Only the panel is reset here. FiltersApplied is not called, so the list of trades keeps
        // its filters until the player applies the empty choice.
        _selectedFilters.Clear();
        SetSelectedFilters();
    }
}
