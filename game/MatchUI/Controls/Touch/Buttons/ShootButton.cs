/*
 * Shows the icon of the current weapon's type. UpdateView changes it only when the type differs
 * from the remembered one, and without a weapon the last icon stays. Hiding sets the opacity to 0
 * and leaves the object active.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Uses the current weapon. Its icon shows what that does.</summary>
public sealed class ShootButton : InteractableButton, IHudComponent
{
    [Items]
    private WeaponTypeIcon[] _icons = [];

    [Field]
    private Image _iconImage = null!;

    private Dictionary<WeaponType, Sprite> _iconsByType = [];
    private CanvasGroup _canvasGroup = null!;
    private WeaponType _shownType;

    public void Initialize()
    {
        // ToDictionary throws if two entries have the same weapon type.
        _iconsByType = _icons.ToDictionary(icon => icon.WeaponType, icon => icon.Icon);
        _canvasGroup = this.GetOrAdd<CanvasGroup>();
    }

    public void SetPlayer(PlayerController? player) => _canvasGroup.Alpha = player != null && player.IsMine ? 1 : 0;

    public void UpdateView(PlayerController player)
    {
        var weapon = player.Weaponry.CurrentWeapon;
        if (!player.IsMine || weapon == null || weapon.GetWeaponType() == _shownType)
            return;
        _shownType = weapon.GetWeaponType();
        var hasIcon = _iconsByType.TryGetValue(_shownType, out var icon);
        _canvasGroup.Alpha = hasIcon ? 1 : 0;
        if (hasIcon)
            _iconImage.Sprite = icon;
    }
}
