namespace Korvanth.Vashmere.Weapons;

/// <summary>A copy of a weapon's damage for a match. Later changes to the asset don't affect it.</summary>
public sealed class SafeDamage(Damage damage)
{
    public int HeadDamage { get; } = damage.HeadDamage;
    public int ChestAndArmsDamage { get; } = damage.ChestAndArmsDamage;
    public int StomachDamage { get; } = damage.StomachDamage;
    public int LegsDamage { get; } = damage.LegsDamage;

    /// <summary>The factor for the damage by distance, in hundreds of metres. Without it there is no damage at all.</summary>
    public Curve? DistanceDamageMult { get; } = damage.DistanceDamageMult;

    public override string ToString() =>
        $"{nameof(HeadDamage)}: {HeadDamage}, {nameof(ChestAndArmsDamage)}: {ChestAndArmsDamage}, "
        + $"{nameof(StomachDamage)}: {StomachDamage}, {nameof(LegsDamage)}: {LegsDamage}";
}
