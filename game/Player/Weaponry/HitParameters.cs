using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>The range, penetration and damage of a shot, explosion or stab.</summary>
/// <param name="armorPenetration">The fraction of the damage that armour does not stop.</param>
public class HitParameters(float penetrationPower, float armorPenetration, float hitRange, int impulse, SafeDamage damage)
{
    private const float DistanceUnit = 100;

    private static readonly Log _log = Log.GetLogger(nameof(HitParameters));

    public HitParameters(float penetrationPower, float armorPenetration, float hitRange, int impulse, Damage damage)
        : this(penetrationPower, armorPenetration, hitRange, impulse, new SafeDamage(damage)) { }

    public float PenetrationPower { get; } = penetrationPower;
    public float ArmorPenetration { get; } = armorPenetration;

    /// <summary>In metres.</summary>
    public float HitRange { get; } = hitRange;

    /// <summary>The impulse on the body of a killed player.</summary>
    public int Impulse { get; } = impulse;

    /// <param name="direction">The direction of the hit. Knives do more damage from behind.</param>
    public virtual int GetDamage(PlayerHitbox hitbox, Vector3 direction, float distance) => After(distance, At(hitbox.Bone));

    /// <summary>Returns the damage to the chest.</summary>
    public int GetDamage(float distance) => After(distance, damage.ChestAndArmsDamage);

    private int After(float distance, int full) =>
        damage.DistanceDamageMult is { } factor ? (int)(factor.Evaluate(distance / DistanceUnit) * full) : 0;

    private int At(BipedBone bone)
    {
        if (BipedMap.IsHeadBone(bone))
            return damage.HeadDamage;
        if (BipedMap.IsChestOrArmsBone(bone))
            return damage.ChestAndArmsDamage;
        if (BipedMap.IsLegBone(bone))
            return damage.LegsDamage;
        if (BipedMap.IsStomachBone(bone))
            return damage.StomachDamage;
        _log.Error($"Unsupported bone {bone}");
        return 0;
    }
}
