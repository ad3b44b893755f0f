namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon is used. The numbers are sent.</summary>
public enum WeaponType
{
    None,
    Gun,
    Grenade,
    Knife,
    Bomb,
    DefuseKit,
}
