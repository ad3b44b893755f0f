namespace Korvanth.Vashmere.Weapons;

/// <summary>Notifies the match when the local player has dropped or picked up a weapon.</summary>
public interface IWeaponDropListener
{
    void OnWeaponDropped(WeaponParameters weapon);
    void OnWeaponTaken(WeaponParameters weapon);
}
