using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>A tab of the buy screen with a picture of one of its weapons.</summary>
public sealed class WeaponCategoryView : View
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _iconImage = null!;

    /// <summary>The icons in the order of the categories.</summary>
    [Field]
    private Sprite[] _icons = [];

    [Field]
    private Color _notSelectedColor = Color.White;

    [Field]
    private Color _selectedColor = Color.White;

    [Field]
    private Color _notSelectedTextColor = Color.White;

    [Field]
    private Color _selectedTextColor = Color.White;

    /// <summary>Visible while the tab is selected.</summary>
    [Field]
    private SceneObject _chosen = null!;

    public Action? Selected { get; set; }

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += () => SetSelected(true);

    public void SetCategory(WeaponCategory category)
    {
        _nameText.Text = category.GetTitle();
        _iconImage.Sprite = _icons[(int)category];
    }

    /// <summary>Selects or deselects the tab. Selecting always raises the event.</summary>
    public void SetSelected(bool isSelected)
    {
        _iconImage.Color = isSelected ? _selectedColor : _notSelectedColor;
        _nameText.Color = isSelected ? _selectedTextColor : _notSelectedTextColor;
        _chosen.SetActive(isSelected);
        if (isSelected)
            Selected?.Invoke();
    }
}
