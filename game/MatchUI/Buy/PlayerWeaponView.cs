/*
 * Fills the label and the line image from the weapon's parameters, and each call replaces the
 * weapon shown before.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Shows a weapon and its name.</summary>
public sealed class PlayerWeaponView : View
{
    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _lineImage = null!;

    public void SetWeapon(WeaponParameters weapon)
    {
        _nameText.Text = weapon.DisplayName;
        _lineImage.Sprite = weapon.Sprites.Line;
    }
}
