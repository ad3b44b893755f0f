namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Interpolates a gun's state. It changes at the exact time at which it did on the owner's client, even between two snapshots.
/// </summary>
public sealed class GunStateInterpolator : WeaponStateInterpolator
{
    private readonly GunSnapshot _result = new();

    /// <returns>The result, which is reused by the next call.</returns>
    public override WeaponSnapshot Interpolate(WeaponSnapshot from, WeaponSnapshot to, float factor)
    {
        var (a, b) = ((GunSnapshot)from, (GunSnapshot)to);
        _result.time = Maths.Lerp(a.time, b.time, factor);
        _result.shotEvents = b.shotEvents;
        _result.magazineAmmo = b.magazineAmmo;
        _result.reserveAmmo = b.reserveAmmo;
        _result.animationEvents = b.animationEvents;
        (_result.gunState, _result.gunStateTime) = At(_result.time, (a.gunState, a.gunStateTime), (b.gunState, b.gunStateTime));
        (_result.aimState, _result.aimStateTime) = At(_result.time, (a.aimState, a.aimStateTime), (b.aimState, b.aimStateTime));
        return _result;
    }

    private static (byte State, float Since) At(float time, (byte State, float Since) from, (byte State, float Since) to) =>
        from.State == to.State || to.Since < time ? to : from;
}
