namespace Korvanth.Vashmere.Weapons;

/// <summary>What one hit takes from a body that wears nothing.</summary>
public sealed class Damage
{
    [Field]
    private int _headDamage;

    [Field]
    private int _chestAndArmsDamage;

    [Field]
    private int _stomachDamage;

    [Field]
    private int _legsDamage;

    [Field]
    private Curve? _distanceDamageMult;

    public int HeadDamage => _headDamage;
    public int ChestAndArmsDamage => _chestAndArmsDamage;
    public int StomachDamage => _stomachDamage;
    public int LegsDamage => _legsDamage;

    /// <summary>A factor over hundreds of metres. Without it there is no damage at all.</summary>
    public Curve? DistanceDamageMult => _distanceDamageMult;
}
