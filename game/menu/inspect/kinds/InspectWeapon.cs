using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>A weapon that can wear any of its skins.</summary>
public sealed class InspectWeapon : InspectItem
{
    [Field]
    private WeaponId _weaponId;

    public WeaponId WeaponId
    {
        get => _weaponId;
        internal set => _weaponId = value;
    }

    /// <summary>Where stickers, charms and counters go; null for knives.</summary>
    public WeaponMap? WeaponMap { get; set; }
}
