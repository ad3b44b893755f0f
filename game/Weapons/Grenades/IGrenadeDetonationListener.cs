/*
 * Tells listeners where a grenade exploded, with which weapon, and who threw it, if known.
 */
namespace Korvanth.Vashmere.Weapons;

public interface IGrenadeDetonationListener
{
    void OnGrenadeDetonatedEvent(GrenadeDetonatedEvent detonation);
}

public sealed record GrenadeDetonatedEvent(Vector3 position, WeaponId weaponId, PhotonPlayer? thrower);
