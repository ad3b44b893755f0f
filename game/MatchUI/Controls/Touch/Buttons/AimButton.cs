/*
 * Shows the aim button with the picture that fits the weapon in hand. SetPlayer forgets the last
 * weapon, and UpdateView then changes the button only when the weapon differs from the remembered
 * one.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Aims through a sight or throws a grenade in the other way. Hidden for other weapons.</summary>
public sealed class AimButton : ControlButton
{
    [Field]
    private Image _image = null!;

    [Field]
    private Sprite _aimSprite = null!;

    [Field]
    private Sprite _throwGrenadeSprite = null!;

    private WeaponController? _shownWeapon;

    /// <summary>Whether it also throws grenades. A change takes effect with the next weapon.</summary>
    public bool IsGrenadeSecondButtonEnabled { get; set; }

    protected override void OnInitialize() { }

    public override void SetPlayer(PlayerController? player)
    {
        _shownWeapon = null;
        SetShown(player != null && player.IsMine);
    }

    public override void UpdateView(PlayerController player)
    {
        var weapon = player.Weaponry.CurrentWeapon;
        // The same weapon needs no work. The exception is an empty hand while the button is shown:
        // after SetPlayer both weapons are null, and the button must still be hidden.
        if (!player.IsMine || weapon == _shownWeapon && (weapon != null || !IsShown))
            return;
        _shownWeapon = weapon;
        if (weapon is GunController gun)
            ShowAs(_aimSprite, gun.Parameters.SightType != SightType.Default);
        else if (weapon != null && weapon.GetWeaponType() == WeaponType.Grenade)
            ShowAs(_throwGrenadeSprite, IsGrenadeSecondButtonEnabled);
        else
            SetShown(false);
    }

    private void ShowAs(Sprite sprite, bool isShown)
    {
        _image.Sprite = sprite;
        SetShown(isShown);
    }

    /// <summary>
    /// Ignores touches that begin while the button is hidden.
    /// </summary>
    protected override void OnTouchBegan(TouchPoint touch)
    {
        if (IsShown)
            base.OnTouchBegan(touch);
    }
}
