using System.Globalization;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows a weapon of the player with its key. The current weapon is larger.</summary>
public sealed class WeaponSlotView : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Label _keyText = null!;

    [Field]
    private Label _nameText = null!;

    /// <summary>Visible while the player holds the weapon.</summary>
    [Field]
    private SceneObject _light = null!;

    [Field]
    private Color _keyColor = Color.White;

    [Field]
    private Color _keyColorInHand = Color.White;

    [Field]
    private Vector2 _size;

    [Field]
    private Vector2 _sizeInHand;

    /// <summary>The space between the left edge and the picture.</summary>
    [Field]
    private float _margin;

    [Field]
    private float _marginInHand;

    public Image Image => _image;

    /// <summary>Whether the size is fixed by the player's settings.</summary>
    public bool KeepsSize { get; set; }

    public void SetWeapon(WeaponController weapon, bool isInHand) => Show(weapon.Parameters, weapon.Slot, isInHand);

    public void Show(WeaponParameters weapon, byte slot, bool isInHand)
    {
        _image.Enabled = true;
        _image.Sprite = weapon.Sprites.Line;
        _nameText.Text = weapon.DisplayName;
        _keyText.Text = slot.ToString(CultureInfo.InvariantCulture);
        SetInHand(isInHand);
    }

    public void SetInHand(bool isInHand)
    {
        _light.SetActive(isInHand);
        _nameText.Enabled = isInHand;
        _keyText.Color = isInHand ? _keyColorInHand : _keyColor;
        if (!KeepsSize)
            this.CanvasRect.SizeDelta = isInHand ? _sizeInHand : _size;
        var picture = _image.CanvasRect;
        picture.OffsetMin = picture.OffsetMin with { X = isInHand ? _marginInHand : _margin };
    }
}
