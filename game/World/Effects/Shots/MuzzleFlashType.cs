/*
 * Names the muzzle flashes; each except None needs a MuzzleFlashParam.
 */
namespace Korvanth.Vashmere.Effects;

public enum MuzzleFlashType
{
    None = -1,
    PistolType1,
    SmgType1,
    RifleType1,
    SniperType1,
    ShotgunType1,
}
