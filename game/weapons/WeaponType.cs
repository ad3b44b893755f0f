namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon is used. The numbers travel.</summary>
public enum WeaponType
{
    None,
    Gun,
    Grenade,
    Knife,
    Bomb,
    DefuseKit,
}
