using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>What a button that uses a weapon looks like with such a weapon.</summary>
public sealed class WeaponTypeIcon
{
    [Field]
    private WeaponType _weaponType;

    [Field]
    private Sprite _icon = null!;

    public WeaponType WeaponType => _weaponType;
    public Sprite Icon => _icon;
}
