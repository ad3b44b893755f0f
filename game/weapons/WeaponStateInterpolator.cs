namespace Korvanth.Vashmere.Weapons;

/// <summary>Finds how a weapon was between two snapshots.</summary>
public abstract class WeaponStateInterpolator
{
    public abstract WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor);
}

/// <summary>A blade has nothing in between.</summary>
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
