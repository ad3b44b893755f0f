using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that behaves differently with each weapon.</summary>
public interface IWeaponListener
{
    void OnWeaponTaken(WeaponController weapon);
}
