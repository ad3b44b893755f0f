/*
 * Binds a button to one filter and reports clicks through Toggled. A click flips IsSelected,
 * recolours the panel and then invokes the callback; SetSelected does the same without the
 * callback, so an owner can set the state without hearing its own change. Initialize must run
 * first, because it supplies the panel and the filter. The subclasses fix the filter type, and
 * some add a picture.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>The button that selects and deselects a filter.</summary>
public abstract class FilterItemView<T> : View
    where T : class, IItemDefinitionFilter
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Color _defultColor;

    [Field]
    private Color _selectedColor;

    private Panel _image = null!;
    private T? _filter;

    public Action<bool, T>? Toggled { get; set; }

    public bool IsSelected { get; private set; }

    public virtual void Initialize(T filter)
    {
        ArgumentNullException.ThrowIfNull(filter);
        // A second call would subscribe OnClick again, and one click would then toggle twice and
        // end where it began.
        if (_filter != null)
            throw new InvalidOperationException("Already initialized");
        _filter = filter;
        _image = this.GetRequireComponent<Panel>();
        this.GetRequireComponent<Button>().Clicked += OnClick;
        _nameText.Text = filter.Title;
    }

    private void OnClick()
    {
        SetSelected(!IsSelected);
        Toggled?.Invoke(IsSelected, _filter!);
    }

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        _image.Color = isSelected ? _selectedColor : _defultColor;
    }
}

public sealed class InventoryTypeFilterItemView : FilterItemView<WeaponFilter>
{
    [Field]
    private Image _imageSprite = null!;

    public override void Initialize(WeaponFilter filter)
    {
        base.Initialize(filter);
        _imageSprite.Sprite = filter.Weapon.Sprites.Icon;
    }
}

public sealed class SkinValueFilterItemView : FilterItemView<SkinValueFilter>;

public sealed class CollectionFilterItemView : FilterItemView<CollectionFilter>
{
    [Field]
    private Image _collectionImage = null!;

    public override void Initialize(CollectionFilter filter)
    {
        base.Initialize(filter);
        // A filter without a definition sets the sprite to null.
        _collectionImage.Sprite = filter.Definition?.Image;
    }
}

public sealed class InventoryCategoryFilterItemView : FilterItemView<StatTrackFilter>;
