/*
 * Maps each weapon type or parameter class to the classes that handle it.
 * WeaponrySnapshot.Deserialize asks for a blank state by the type it has read and then fills it,
 * while IsPossible compares that type with the one that GetType finds through the weapon's
 * parameters. The class keeps nothing between calls, so the caller must hold on to an interpolator
 * and pass it in again for reuse.
 */
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Creates the snapshots and interpolators for each type of weapon.</summary>
public static class WeaponStateFactory
{
    /// <summary>
    /// The type must be the one the sender wrote, because the new state's own Deserialize decides
    /// how the following bytes are read. None and undefined values throw, so reading stops there.
    /// </summary>
    public static WeaponSnapshot CreateState(WeaponType type) =>
        type switch
        {
            WeaponType.Gun => new GunSnapshot(),
            WeaponType.Knife => new KnifeSnapshot(),
            WeaponType.Grenade => new GrenadeSnapshot(),
            WeaponType.Bomb => new BombStateMessage(),
            WeaponType.DefuseKit => new DefuseKitStateMessage(),
            _ => throw new NotSupportedException($"{type} snapshot not found"),
        };

    /// <summary>Returns the weapon's type, or none if the match does not have this weapon.</summary>
    public static WeaponType GetType(WeaponId weaponId) =>
        WeaponManager.Instance.FindParameters(weaponId) switch
        {
            GunParameters => WeaponType.Gun,
            KnifeParameters => WeaponType.Knife,
            GrenadeParameters => WeaponType.Grenade,
            BombParameters => WeaponType.Bomb,
            DefuseKitParameters => WeaponType.DefuseKit,
            _ => WeaponType.None,
        };

    /// <summary>Returns an interpolator for the type, or null if it has none. Reuses the given one if possible.</summary>
    public static WeaponStateInterpolator? GetInterpolator(WeaponType type, WeaponStateInterpolator? current) =>
        type switch
        {
            WeaponType.Gun => current as GunStateInterpolator ?? new GunStateInterpolator(),
            WeaponType.Knife => current as KnifeStateInterpolator ?? new KnifeStateInterpolator(),
            WeaponType.Grenade => current as GrenadeSnapshotInterpolator ?? new GrenadeSnapshotInterpolator(),
            WeaponType.Bomb => current as BombStateInterpolator ?? new BombStateInterpolator(),
            _ => null,
        };

    /// <summary>
    /// Chooses by the runtime class of the parameters, not by a WeaponType. A class without a case
    /// throws, whereas GetType answers None for it.
    /// </summary>
    public static Type GetControllerType(WeaponParameters parameters) =>
        parameters switch
        {
            GunParameters => typeof(GunController),
            KnifeParameters => typeof(KnifeController),
            GrenadeParameters => typeof(GrenadeController),
            BombParameters => typeof(BombController),
            DefuseKitParameters => typeof(DefuseKitController),
            _ => throw new KeyNotFoundException($"Nobody can carry {parameters.Id}: {parameters.GetType().Name} has no controller"),
        };
}
