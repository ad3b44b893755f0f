namespace Korvanth.Vashmere.Weapons;

/// <summary>The match, told of what the local player has thrown away or picked up.</summary>
public interface IWeaponDropListener
{
    void OnWeaponDropped(WeaponParameters weapon);
    void OnWeaponTaken(WeaponParameters weapon);
}
