namespace Korvanth.Vashmere.Weapons;

/// <summary>The damage of one hit on a body without armour.</summary>
public sealed class Damage
{
    /// <summary>Damage to the head at close range.</summary>
    [Field]
    private int _headDamage;

    /// <summary>Damage to chest and arms at close range.</summary>
    [Field]
    private int _chestAndArmsDamage;

    /// <summary>Damage to the stomach at close range.</summary>
    [Field]
    private int _stomachDamage;

    /// <summary>Damage to the legs at close range.</summary>
    [Field]
    private int _legsDamage;

    [Field]
    private Curve? _distanceDamageMult;

    public Damage() { }

    public Damage(int head, int chestAndArms, int stomach, int legs, Curve distanceMult) =>
        (_headDamage, _chestAndArmsDamage, _stomachDamage, _legsDamage, _distanceDamageMult) = (
            head,
            chestAndArms,
            stomach,
            legs,
            distanceMult
        );

    public int HeadDamage => _headDamage;
    public int ChestAndArmsDamage => _chestAndArmsDamage;
    public int StomachDamage => _stomachDamage;
    public int LegsDamage => _legsDamage;

    /// <summary>A factor over the distance in hundreds of metres. Null for no damage at all.</summary>
    public Curve? DistanceDamageMult => _distanceDamageMult;
}
