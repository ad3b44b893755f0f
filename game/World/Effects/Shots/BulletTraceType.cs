/*
 * Selects the TracerParams from which a BulletTracer takes material, scale and speed.
 */
namespace Korvanth.Vashmere.Effects;

public enum BulletTraceType : byte
{
    Pistol,
    HeavyPistol,
    Smg,
    Rifle,
    SniperRifle,
    Submachine,
    SnowGun,
}
