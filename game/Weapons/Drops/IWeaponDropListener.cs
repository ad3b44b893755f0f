namespace Korvanth.Vashmere.Weapons;

/// <summary>Is told when the local player drops or picks up a weapon. The match implements it.</summary>
public interface IWeaponDropListener
{
    void OnWeaponDropped(WeaponParameters weapon);
    void OnWeaponTaken(WeaponParameters weapon);
}
