namespace Korvanth.Vashmere.Weapons;

public enum GunType
{
    None,
    Pistol,
    Heavy,
    Smg,
    Rifles,
    SniperRifles,
    Shotgun,
}

/// <summary>Finds out the kind of a weapon by its number. The ranges also cover weapons that don't exist yet.</summary>
public static class WeaponIdExtensions
{
    private const byte GrenadeSlot = 8;

    /// <summary>The player's slot for the weapon: 1 main weapon, 2 pistol, 3 knife, 4 equipment, 5 to 8 grenades.</summary>
    public static byte GetSlot(this WeaponId id) =>
        (byte)id switch
        {
            < 20 => 2,
            < 70 => 1,
            < 90 => 3,
            >= 91 and <= 93 and var grenade => (byte)(grenade - 86),
            < 100 => GrenadeSlot,
            _ => 4,
        };

    public static GunType GetGunType(this WeaponId id) =>
        (byte)id switch
        {
            < 20 => GunType.Pistol,
            < 40 => GunType.Smg,
            < 50 => GunType.Rifles,
            < 60 => GunType.SniperRifles,
            < 70 => GunType.Shotgun,
            _ => GunType.None,
        };

    public static bool IsKnife(this WeaponId id) => (byte)id is >= 70 and <= 89;

    public static bool IsGun(this WeaponId id) => (byte)id <= StatKeys.LastGun;

    public static bool IsGrenade(this WeaponId id) => (byte)id is >= 91 and <= 99;

    public static bool IsSpecialGrenade(this WeaponId id) => (byte)id is >= 95 and <= 99;
}
