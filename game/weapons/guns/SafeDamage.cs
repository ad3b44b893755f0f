namespace Korvanth.Vashmere.Weapons;

/// <summary>A copy of a weapon's damage for the match, which later changes of the asset do not affect.</summary>
public sealed class SafeDamage(Damage damage)
{
    public int HeadDamage { get; } = damage.HeadDamage;
    public int ChestAndArmsDamage { get; } = damage.ChestAndArmsDamage;
    public int StomachDamage { get; } = damage.StomachDamage;
    public int LegsDamage { get; } = damage.LegsDamage;

    /// <summary>A factor over the distance in hundreds of metres. Null for no damage at all.</summary>
    public Curve? DistanceDamageMult { get; } = damage.DistanceDamageMult;

    public override string ToString() =>
        $"{nameof(HeadDamage)}: {HeadDamage}, {nameof(ChestAndArmsDamage)}: {ChestAndArmsDamage}, "
        + $"{nameof(StomachDamage)}: {StomachDamage}, {nameof(LegsDamage)}: {LegsDamage}";
}
