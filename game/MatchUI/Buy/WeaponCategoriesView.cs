/*
 * Shows one tab for each category and reports which one is selected. SetCategories must run before
 * Select, which throws for a category without a tab. Clicks and Select both end in SetSelected of
 * the tab, whose callback deselects the other tabs and then raises CategorySelected.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>The tabs of the buy screen.</summary>
public sealed class WeaponCategoriesView : View
{
    private const int MaxCategories = 7;

    [Field]
    private WeaponCategoryView _categoryPrefab = null!;

    private readonly Dictionary<WeaponCategory, WeaponCategoryView> _viewsByCategory = [];
    private ViewPool<WeaponCategoryView> _pool = null!;

    /// <summary>Raised even if the category was already selected.</summary>
    public event Action<WeaponCategory>? CategorySelected;

    protected override void OnCreated() => _pool = new(_categoryPrefab, MaxCategories);

    public void SetCategories(WeaponCategory[] categories)
    {
        _viewsByCategory.Clear();
        // Categories beyond the limit get no tab.
        var views = _pool.GetMany(Math.Min(categories.Length, MaxCategories));
        for (var i = 0; i < views.Length; i++)
        {
            var (category, view) = (categories[i], views[i]);
            view.SetCategory(category);
            view.Selected = () => OnCategorySelected(category, view);
            // Deselecting does not invoke the callback, so no event is raised while the tabs are
            // set up.
            view.SetSelected(false);
            _viewsByCategory[category] = view;
        }
    }

    public void Select(WeaponCategory category) => _viewsByCategory[category].SetSelected(true);

    /// <summary>Selects the next tab, and the first one after the last.</summary>
    public void SelectBeside(WeaponCategory category, int step)
    {
        WeaponCategory[] categories = [.. _viewsByCategory.Keys];
        // Adding the length keeps the sum from going negative. With five tabs, a step back from
        // the first gives 0 - 1 + 5 = 4, the last; a step on from the last gives 4 + 1 + 5 = 10,
        // and 10 % 5 = 0.
        var at = Array.IndexOf(categories, category) + step + categories.Length;
        Select(categories[at % categories.Length]);
    }

    private void OnCategorySelected(WeaponCategory category, WeaponCategoryView selected)
    {
        foreach (var view in _viewsByCategory.Values)
            if (view != selected)
                view.SetSelected(false);
        CategorySelected?.Invoke(category);
    }
}
