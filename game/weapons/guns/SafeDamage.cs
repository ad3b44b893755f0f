namespace Korvanth.Vashmere.Weapons;

/// <summary>A weapon's damage as a match reckons with it: nothing that happens to the asset meanwhile changes the numbers.</summary>
public sealed class SafeDamage(Damage damage)
{
    public int HeadDamage { get; } = damage.HeadDamage;
    public int ChestAndArmsDamage { get; } = damage.ChestAndArmsDamage;
    public int StomachDamage { get; } = damage.StomachDamage;
    public int LegsDamage { get; } = damage.LegsDamage;

    /// <summary>A factor over hundreds of metres. Without it there is no damage at all.</summary>
    public Curve? DistanceDamageMult { get; } = damage.DistanceDamageMult;

    public override string ToString() =>
        $"{nameof(HeadDamage)}: {HeadDamage}, {nameof(ChestAndArmsDamage)}: {ChestAndArmsDamage}, "
        + $"{nameof(StomachDamage)}: {StomachDamage}, {nameof(LegsDamage)}: {LegsDamage}";
}
