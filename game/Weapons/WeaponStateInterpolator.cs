/*
 * Picks the weapon state to show between two snapshots. The knife, bomb and grenade variants
 * ignore both the earlier snapshot and the factor and return the later one, so their state changes
 * in one step: a factor of 0.1 gives the same result as 0.9.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>Interpolates a weapon's state between two snapshots.</summary>
public abstract class WeaponStateInterpolator
{
    public abstract WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor);
}

/// <summary>A knife's state needs no interpolation.</summary>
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
