using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>The icon of a button for a type of weapon.</summary>
public sealed class WeaponTypeIcon
{
    [Field]
    private WeaponType _weaponType;

    [Field]
    private Sprite _icon = null!;

    public WeaponType WeaponType => _weaponType;
    public Sprite Icon => _icon;
}
