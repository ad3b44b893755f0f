/*
 * Draws one row of the buy screen and decides what a click on it means. The owner fills it with
 * the Set methods and supplies two callbacks. Mouse clicks and number keys both arrive in Click,
 * which picks the callback from the flags of the latest SetState.
 */
using System.Globalization;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>An item on the buy screen. If the player cannot buy it now, a click shows its details.</summary>
public sealed class WeaponItemView : View
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _weaponIcon = null!;

    [Field]
    private Label _weaponCostText = null!;

    [Field]
    private Label _keyText = null!;

    /// <summary>Visible if the player already has it.</summary>
    [Field]
    private SceneObject _ownedMark = null!;

    [Field]
    private Button _detailsButton = null!;

    /// <summary>The colours of the background.</summary>
    [Field]
    private Color _selectedImageColor = Color.White;

    [Field]
    private Color _defaultImageColor = Color.White;

    [Field]
    private Color _selectedRimColor = Color.Clear;

    /// <summary>The colours of name and picture.</summary>
    [Field]
    private Color _equippedColor = Color.White;

    [Field]
    private Color _selectableColor = Color.White;

    [Field]
    private Color _notSelectableColor = Color.White;

    [Field]
    private Color _equippedPriceColor = Color.White;

    [Field]
    private Color _selectablePriceColor = Color.White;

    [Field]
    private Color _notSelectablePriceColor = Color.White;

    private Panel _ground = null!;
    private bool _canBuy;
    private bool _isEquipped;
    /// <summary>
    /// What the owner asked for, kept apart from the label's state because an owned item hides its
    /// price anyway.
    /// </summary>
    private bool _isPriceVisible;

    /// <summary>
    /// A plain delegate and not an event: assigning replaces the old callback, so the owner can set
    /// it in every refresh without piling up handlers.
    /// </summary>
    public Action? BuyClicked { get; set; }
    public Action? DetailsClicked { get; set; }

    protected override void OnCreated()
    {
        _ground = this.GetRequireComponent<Panel>();
        this.GetRequireComponent<Button>().Clicked += Click;
        // The lambda reads the property at the click, so callbacks assigned later are used.
        _detailsButton.Clicked += () => DetailsClicked?.Invoke();
        SetSelected(false);
    }

    public void Click()
    {
        // An owned item shows its details silently, one that is neither owned nor available plays
        // the error sound first, and only an available item that is not owned is bought.
        if (!_canBuy && !_isEquipped)
            SoundManager.Instance.PlayError();
        (!_canBuy || _isEquipped ? DetailsClicked : BuyClicked)?.Invoke();
    }

    public void SetItem(InventoryParameters item, int key)
    {
        SetName(item.DisplayName);
        _weaponIcon.Sprite = item.Sprites.Line;
        // The tenth row belongs to the 0 key: 10 % 10 = 0, while 3 stays 3.
        _keyText.Text = (key % 10).ToString(CultureInfo.InvariantCulture);
    }

    public void SetName(string name) => _nameText.Text = name;

    /// <summary>
    /// The invariant culture fixes the separator in every language: 2700 becomes $2,700.
    /// </summary>
    public void SetPrice(int price) => _weaponCostText.Text = string.Create(CultureInfo.InvariantCulture, $"${price:N0}");

    public void SetPriceVisible(bool isVisible)
    {
        _isPriceVisible = isVisible;
        _weaponCostText.Enabled = isVisible && !_isEquipped;
    }

    public void SetState(bool isEquipped, bool canBuy)
    {
        (_isEquipped, _canBuy) = (isEquipped, canBuy);
        // Owning wins over being able to buy, here and for the price colour.
        _nameText.Color = _weaponIcon.Color =
            isEquipped ? _equippedColor
            : canBuy ? _selectableColor
            : _notSelectableColor;
        _weaponCostText.Color =
            isEquipped ? _equippedPriceColor
            : canBuy ? _selectablePriceColor
            : _notSelectablePriceColor;
        _ownedMark.SetActive(isEquipped);
        // Applied again because the visibility of the price also depends on _isEquipped, which may
        // just have changed.
        SetPriceVisible(_isPriceVisible);
    }

    public void SetSelected(bool isSelected)
    {
        _ground.Color = isSelected ? _selectedImageColor : _defaultImageColor;
        _ground.Rim = isSelected ? _selectedRimColor : Color.Clear;
    }
}
