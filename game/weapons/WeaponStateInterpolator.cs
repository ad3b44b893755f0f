/*
 * Gives a weapon's state at a moment between two snapshots. The concrete versions here skip the
 * blending and return the later snapshot, whatever the factor.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>Computes the state of a weapon between two snapshots.</summary>
public abstract class WeaponStateInterpolator
{
    /// <summary>
    /// The result can be one of the arguments itself, so changing it changes that snapshot.
    /// </summary>
    public abstract WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor);
}

/// <summary>Knives have nothing to interpolate.</summary>
public sealed class KnifeStateInterpolator : WeaponStateInterpolator
{
    public override WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor) => to;
}

public sealed class BombStateInterpolator : WeaponStateInterpolator
{
    public override WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor) => to;
}

public sealed class GrenadeSnapshotInterpolator : WeaponStateInterpolator
{
    public override WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor) => to;
}
