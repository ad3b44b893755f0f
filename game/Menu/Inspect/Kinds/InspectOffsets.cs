using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The distance from the camera at which weapons of one type are shown.</summary>
public sealed class GunTypeInspectOffset
{
    [Field]
    private GunType _gunType;

    [Field]
    private float _offset;

    public GunType GunType => _gunType;
    public float Offset => _offset;
}

/// <summary>The distance for a single weapon that is longer or shorter than others of its type.</summary>
public sealed class WeaponInspectOffset
{
    [Field]
    private WeaponId _weaponId;

    [Field]
    private float _offset;

    public WeaponId WeaponId => _weaponId;
    public float Offset => _offset;
}
