namespace Korvanth.Vashmere.Weapons;

/// <summary>What one hit takes from a body that wears nothing.</summary>
public sealed class Damage
{
    /// <summary>Health that a hit on the head takes from nearby.</summary>
    [Field]
    private int _headDamage;

    /// <summary>Health that a hit on chest or arms takes from nearby.</summary>
    [Field]
    private int _chestAndArmsDamage;

    /// <summary>Health that a hit on the stomach takes from nearby.</summary>
    [Field]
    private int _stomachDamage;

    /// <summary>Health that a hit on the legs takes from nearby.</summary>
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

    /// <summary>A factor over hundreds of metres. Without it there is no damage at all.</summary>
    public Curve? DistanceDamageMult => _distanceDamageMult;
}
