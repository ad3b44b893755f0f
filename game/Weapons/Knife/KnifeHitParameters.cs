/*
 * Gives a stab a fixed damage, whatever the distance, when it strikes a spine bone from behind,
 * and leaves other hits to the base calculation.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The parameters of one stab. It does more damage from behind.</summary>
public sealed class KnifeHitParameters(float armorPenetration, float hitRange, int impulse, Damage damage, int backDamage)
    : HitParameters(penetrationPower: 1, armorPenetration, hitRange, impulse, damage)
{
    public KnifeHitParameters(KnifeParameters knife)
        : this(knife.ArmorPenetration, knife.HitRadius, knife.HitImpulse, knife.Damage, knife.BackDamage) { }

    public override int GetDamage(PlayerHitbox hitbox, Vector3 direction, float distance) =>
        BipedMap.IsSpineBone(hitbox.Bone) && IsFromBehind(hitbox, direction) ? backDamage : base.GetDamage(hitbox, direction, distance);

    /// <summary>
    /// A victim facing along the stab gives 180 degrees, which is behind; face to face gives 0, and
    /// exactly 90 still counts as the front.
    /// </summary>
    private static bool IsFromBehind(PlayerHitbox hitbox, Vector3 direction) =>
        Maths.Angle(hitbox.Receiver.CachedTransform.Forward, -direction) > 90;
}
