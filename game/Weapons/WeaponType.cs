namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon is used. Messages contain the numbers, so don't change them.</summary>
public enum WeaponType
{
    None,
    Gun,
    Grenade,
    Knife,
    Bomb,
    DefuseKit,
}
