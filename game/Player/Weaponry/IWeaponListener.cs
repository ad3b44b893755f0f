using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that depends on the current weapon.</summary>
public interface IWeaponListener
{
    void OnWeaponTaken(WeaponController weapon);
}
