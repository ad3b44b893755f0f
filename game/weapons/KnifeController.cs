/*
 * Supplies a type and a snapshot; WeaponController handles holding, visibility and time.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>The blade that everybody carries.</summary>
public sealed class KnifeController : WeaponController
{
    public override WeaponType GetWeaponType() => WeaponType.Knife;

    /// <summary>
    /// Nothing of this knife's state is passed in.
    /// </summary>
    public override WeaponSnapshot CreateSnapshot() => new KnifeSnapshot();
}
