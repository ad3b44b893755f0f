using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The model of a weapon, which can show any of its skins.</summary>
public sealed class InspectWeapon : InspectItem
{
    [Field]
    private WeaponId _weaponId;

    public WeaponId WeaponId
    {
        get => _weaponId;
        internal set => _weaponId = value;
    }

    /// <summary>The positions of stickers, charm and kill counter. Null for knives.</summary>
    public WeaponMap? WeaponMap { get; set; }
}
