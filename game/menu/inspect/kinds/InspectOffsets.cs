using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>How far from the eye weapons of one kind are.</summary>
public sealed class GunTypeInspectOffset
{
    [Field]
    private GunType _gunType;

    [Field]
    private float _offset;

    public GunType GunType => _gunType;
    public float Offset => _offset;
}

/// <summary>The same for a single weapon that is longer or shorter than its kin.</summary>
public sealed class WeaponInspectOffset
{
    [Field]
    private WeaponId _weaponId;

    [Field]
    private float _offset;

    public WeaponId WeaponId => _weaponId;
    public float Offset => _offset;
}
