namespace Korvanth.Vashmere.Weapons;

/// <summary>The damage of one hit to a player without armour.</summary>
public sealed class Damage
{
    /// <summary>The damage of a hit on the head at close range.</summary>
    [Field]
    private int _headDamage;

    /// <summary>The damage of a hit on the chest or arms at close range.</summary>
    [Field]
    private int _chestAndArmsDamage;

    /// <summary>The damage of a hit on the stomach at close range.</summary>
    [Field]
    private int _stomachDamage;

    /// <summary>The damage of a hit on the legs at close range.</summary>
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

    /// <summary>The factor for the damage by distance, in hundreds of metres. Without it there is no damage at all.</summary>
    public Curve? DistanceDamageMult => _distanceDamageMult;
}
