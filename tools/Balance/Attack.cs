using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Balance;

namespace Korvanth.Tools;

/// <param name="Burst">The number of shots without a pause.</param>
internal readonly record struct WayToShoot(bool AtHead, int Burst, bool WithSight);

/// <summary>A simulated player shoots at somebody with full health and armour.</summary>
internal sealed class Attack(Gun gun, GunParameters parameters, Skill skill, WayToShoot way, float metres, bool isMoving, Random dice)
{
    /// <summary>The result if the enemy survives, in seconds.</summary>
    private const float Never = 8;

    /// <summary>Seconds since the last shot, long enough for the recoil to end.</summary>
    private const float LongAgo = 100;
    private const float HeadHeight = 1.67f;
    private const float ChestHeight = 1.38f;
    private const float LegLength = .92f;

    private readonly float _metresPerDegree = metres * Maths.DegToRad;
    private float _health = 100;
    private float _armour = 100;

    /// <summary>Seconds from the moment when the player sees the enemy until the enemy is dead.</summary>
    public float TimeToKill()
    {
        float spread = Spread(),
            kick = way.WithSight && !gun.Scoped ? .85f : 1,
            // A sight makes aiming more precise, but finding a close target slower.
            shake = skill.Shake * (isMoving ? 1.45f : 1) * (way.WithSight ? (gun.Scoped ? .55f : .68f) : 1),
            settle = skill.Settle * (way.WithSight ? 1 + 6 / MathF.Max(4, metres) : 1),
            lastAim = skill.Reaction * (.8f + .4f * dice.NextSingle()) + (way.WithSight ? .13f : 0);
        var aim = Wobble() * shake * 3;
        var recoil = new GunRecoil(parameters);
        int rounds = gun.Magazine,
            shotsInBurst = 0;
        // Players fire when the sights are near the target.
        float time = lastAim + settle * (.7f + (metres > 15 ? .5f : 0));
        while (time < Never)
        {
            // The aim moves towards the target but never stops completely.
            float left = MathF.Exp(-(time - lastAim) / settle);
            aim = aim * left + Wobble() * shake * MathF.Sqrt(1 - left * left);
            lastAim = time;
            var shot = recoil.ComputeShot(false, LongAgo + time);
            var climb = new Vector2(shot.YDeviation, shot.XDeviation) * kick;
            climb = climb * (1 - skill.Control) + Wobble() * climb.Length() * (1 - skill.Control) * .25f;
            Fire(aim + climb, spread, shot.AngleDispertion);
            if (_health < 1)
                return time;
            shotsInBurst++;
            time += gun.Interval;
            if (--rounds == 0)
            {
                time += gun.Pellets > 0 ? 1.5f : gun.Reload;
                rounds = gun.Magazine;
            }
            else if (shotsInBurst >= way.Burst)
            {
                time += MathF.Max(0, (way.Burst == 1 ? .22f : .26f) - gun.Interval * .5f);
                shotsInBurst = 0;
            }
        }
        return Never;
    }

    private float Spread()
    {
        float speed = isMoving ? Gun.Run * gun.Speed / 250 * .75f : 0;
        if (gun.Sight == "Default")
            return gun.Accuracy.Evaluate(speed);
        return way.WithSight ? gun.Accuracy.Evaluate(speed) * (gun.Scoped ? 1 : gun.Aimed) : gun.NoAim.Evaluate(speed);
    }

    /// <summary>Fires a bullet, or pellets in two rings.</summary>
    /// <param name="aim">In degrees, like the two others.</param>
    private void Fire(Vector2 aim, float spread, float dispersion)
    {
        if (gun.Pellets == 0)
        {
            Hit((aim + InDisc(spread + dispersion)) * _metresPerDegree);
            return;
        }
        int inner = gun.Pellets / 3;
        for (int i = 0; i < gun.Pellets; i++)
        {
            var middle = (aim + InDisc(spread)) * _metresPerDegree;
            bool isInner = i < inner;
            float angle = (i + dice.NextSingle()) * MathF.Tau / (isInner ? inner : gun.Pellets - inner),
                share = isInner ? dice.NextSingle() * .45f : .45f + .55f * dice.NextSingle();
            Hit(middle + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (share * dispersion * _metresPerDegree));
        }
    }

    /// <param name="offset">Metres from the place where the player aims.</param>
    private void Hit(Vector2 offset)
    {
        float height = offset.Y + (way.AtHead ? HeadHeight : ChestHeight),
            side = MathF.Abs(offset.X);
        int fullDamage =
            Vector2.DistanceSquared(new(offset.X, height), new(0, HeadHeight)) < .125f * .125f ? gun.HeadDamage
            : side < .23f && height is > 1.20f and < 1.56f ? gun.Damage
            : side < .18f && height is > LegLength and <= 1.20f ? gun.Stomach
            : side < .18f && height is > 0 and <= LegLength ? gun.Legs
            : 0;
        int damage = (int)(gun.Far.Evaluate(metres / 100) * fullDamage);
        int soaked = height <= LegLength ? 0 : (int)MathF.Min(_armour, (int)((100 - gun.Armour) * damage / 100));
        _armour -= soaked;
        _health -= damage - soaked;
    }

    /// <summary>A random offset. Small ones are more likely.</summary>
    private Vector2 Wobble() => new(Gauss(), Gauss());

    private float Gauss() => MathF.Sqrt(-2 * MathF.Log(1 - dice.NextSingle())) * MathF.Cos(dice.NextSingle() * MathF.Tau);

    private Vector2 InDisc(float radius)
    {
        float angle = dice.NextSingle() * MathF.Tau,
            distance = dice.NextSingle() * radius;
        return new(MathF.Cos(angle) * distance, MathF.Sin(angle) * distance);
    }
}
