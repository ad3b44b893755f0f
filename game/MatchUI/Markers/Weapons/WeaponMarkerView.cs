/*
 * Draws the marker of a dropped weapon as a small icon that changes into a card while the weapon
 * is highlighted. SetWeapon fills both forms at once, so SetHighlighted only has to switch between
 * them. SetActive makes the marker transparent, and SetObjectDistance brings it back by computing
 * size and opacity on each call. The other setters remember what they showed last and skip equal
 * values.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Markers;

/// <summary>The marker of a dropped weapon: an icon, or a card with its name if the player looks at it.</summary>
public sealed class WeaponMarkerView : MarkerView
{
    /// <summary>How long it takes to appear after a drop, in seconds.</summary>
    public const float PostDropVisibilityDuration = 1.5f;

    [Field]
    private CanvasGroup _canvasGroup = null!;

    [Field]
    private Image _iconImage = null!;

    [Field]
    private CanvasGroup _arrowCanvasGroup = null!;

    [Field]
    private Image _arrowImage = null!;

    [Field]
    private Color _colorHighlighted = Color.White;

    [Field]
    private Color _colorDefault = Color.White;

    [Field]
    private Curve _postDropVisibilityCurve = Curve.One;

    /// <summary>The icon for a distant weapon. The next field is the card.</summary>
    [Field]
    private SceneObject _sign = null!;

    [Field]
    private SceneObject _card = null!;

    [Field]
    private Image _cardIcon = null!;

    [Field]
    private Label _cardName = null!;

    /// <summary>The name of the skin in the colour of its rarity.</summary>
    [Field]
    private Label _cardSkin = null!;

    private WeaponId _shownWeapon;
    private InventoryId _shownSkin;
    private bool _isArrowShown;
    private bool _isHighlighted;

    public float DropTime { get; set; }

    /// <summary>
    /// Matches the initial false of _isArrowShown. Otherwise SetArrowVisible(false) would return
    /// early and leave the arrow visible.
    /// </summary>
    protected override void OnCreated() => _arrowCanvasGroup.Alpha = 0;

    public override int GetPoolSize() => 10;

    /// <summary>Hides the marker at first.</summary>
    public override void SetActive(bool active) => _canvasGroup.Alpha = 0;

    public void SetArrowVisible(bool isVisible)
    {
        if (isVisible == _isArrowShown)
            return;
        _isArrowShown = isVisible;
        _arrowCanvasGroup.Alpha = isVisible ? 1 : 0;
    }

    public void SetHighlighted(bool isHighlighted)
    {
        if (isHighlighted == _isHighlighted)
            return;
        _isHighlighted = isHighlighted;
        _iconImage.Color = _arrowImage.Color = isHighlighted ? _colorHighlighted : _colorDefault;
        // Icon and card exclude each other, so exactly one of them is switched on here.
        _sign.SetActive(!isHighlighted);
        _card.SetActive(isHighlighted);
    }

    public void SetWeapon(WeaponParameters parameters, InventoryId skin)
    {
        // Both values must match, because the same weapon with another skin needs a new name and
        // colour.
        if (parameters.Id == _shownWeapon && skin == _shownSkin)
            return;
        (_shownWeapon, _shownSkin) = (parameters.Id, skin);
        _iconImage.Sprite = _cardIcon.Sprite = parameters.Sprites.Icon;
        _cardName.Text = parameters.DisplayName;
        _cardSkin.SceneObject.SetActive(skin != InventoryId.None);
        // Without a skin the inventory is not asked at all: the text is empty and the colour below
        // is white.
        _cardSkin.Text = skin == InventoryId.None ? "" : InventoryManager.Instance.GetDisplayName((int)skin);
        _cardSkin.Color = _cardIcon.Color = skin == InventoryId.None ? Color.White : InventoryManager.Instance.GetItemColor((int)skin);
    }

    public override void SetObjectDistance(float distance)
    {
        base.SetObjectDistance(distance);
        // The card has full size at any distance, so that its text stays readable. Only the icon
        // scales with the distance.
        var size = _isHighlighted ? 1 : SizeFactor;
        if (Transform.LocalScale.X != size)
            Transform.LocalScale = new(size);
        // The curve is read at the share of the duration that has passed: 0.75 seconds after the
        // drop this is 0.75 / 1.5 = 0.5. The value passed in keeps growing beyond 1 afterwards.
        var share = _postDropVisibilityCurve.Evaluate((Time.Now - DropTime) / PostDropVisibilityDuration);
        // Scales the opacity for the distance by the fade: a factor of 0.8 and a share of 0.5 give
        // 0.4.
        _canvasGroup.Alpha = Maths.Lerp(0, AlphaFactor, share);
    }
}
