using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Balance;

namespace Korvanth.Tools;

/// <summary>
/// Simulates fights between two players. Each weapon is used in the way that suits the distance best: at the head or the chest, with
/// continuous fire, bursts or single shots, with or without its sight.
/// </summary>
internal static class Duel
{
    public const int Tries = 1500;
    private const float Never = 8;

    /// <summary>Seconds since the last shot, long enough for the recoil to end.</summary>
    private const float LongAgo = 100;

    /// <summary>The sorted times to kill for the best way of using the gun.</summary>
    public static float[] Times(Gun g, GunParameters own, float metres, Skill s, bool armoured, bool moving, int tries = Tries)
    {
        float[]? best = null;
        float least = 99;
        foreach (bool head in new[] { false, true })
        foreach (int burst in g.Rate < 250 ? new[] { 99 } : [99, 5, 3, 1])
        foreach (bool sight in g.Sight == "Default" ? new[] { false } : [false, true])
        {
            var t = new float[tries];
            var r = new Random(7);
            for (int i = 0; i < tries; i++)
                t[i] = Kill(g, own, metres, s, armoured, moving, head, burst, sight, r);
            // The best way is the fastest one on average. Very long times count as 2.5 s.
            float mean = t.Average(v => MathF.Min(v, 2.5f));
            if (mean < least)
                (least, best) = (mean, t);
        }
        Array.Sort(best!);
        return best!;
    }

    private static float Gauss(Random r) => MathF.Sqrt(-2 * MathF.Log(1 - r.NextSingle())) * MathF.Cos(r.NextSingle() * MathF.Tau);

    private static Vector2 Disc(Random r, float radius)
    {
        float a = r.NextSingle() * MathF.Tau,
            q = r.NextSingle() * radius;
        return new(MathF.Cos(a) * q, MathF.Sin(a) * q);
    }

    private static float Kill(
        Gun g,
        GunParameters own,
        float metres,
        Skill s,
        bool armoured,
        bool moving,
        bool head,
        int burst,
        bool sight,
        Random r
    )
    {
        float health = 100,
            armour = armoured ? 100 : 0,
            speed = moving ? Gun.Run * g.Speed / 250 * .75f : 0,
            spread = g.Sight == "Default" ? g.Accuracy.Evaluate(speed)
            : sight ? g.Accuracy.Evaluate(speed) * (g.Scoped ? 1 : g.Aimed)
            : g.NoAim.Evaluate(speed),
            kick = sight && !g.Scoped ? .85f : 1,
            // A sight makes aiming more precise, but finding a close target slower.
            shake = s.Shake * (moving ? 1.45f : 1) * (sight ? (g.Scoped ? .55f : .68f) : 1),
            settle = s.Settle * (sight ? 1 + 6 / MathF.Max(4, metres) : 1),
            t = s.Reaction * (.8f + .4f * r.NextSingle()) + (sight ? .13f : 0),
            deg = metres * Maths.DegToRad;
        var aim = new Vector2(Gauss(r), Gauss(r)) * shake * 3;
        var recoil = new GunRecoil(own);
        int left = g.Magazine,
            run = 0;
        float before = t;
        // Players fire when the sights are near the target.
        t += settle * (.7f + (metres > 15 ? .5f : 0));
        while (t < Never)
        {
            // The aim moves towards the target but never stops completely.
            float k = MathF.Exp(-(t - before) / settle);
            aim = aim * k + new Vector2(Gauss(r), Gauss(r)) * shake * MathF.Sqrt(1 - k * k);
            before = t;
            var shot = recoil.ComputeShot(false, LongAgo + t);
            var off = new Vector2(shot.YDeviation, shot.XDeviation) * kick;
            off = off * (1 - s.Control) + new Vector2(Gauss(r), Gauss(r)) * off.Length() * (1 - s.Control) * .25f;
            for (int p = 0; p < Math.Max(1, g.Pellets); p++)
            {
                var at = (aim + off + Disc(r, spread + (g.Pellets > 0 ? 0 : shot.AngleDispertion))) * deg;
                if (g.Pellets > 0)
                {
                    int inner = g.Pellets / 3,
                        sectors = p < inner ? inner : g.Pellets - inner;
                    float a = (p + r.NextSingle()) * MathF.Tau / sectors,
                        q = (p < g.Pellets / 3 ? r.NextSingle() * .45f : .45f + .55f * r.NextSingle()) * shot.AngleDispertion * deg;
                    at += new Vector2(MathF.Cos(a), MathF.Sin(a)) * q;
                }
                at.Y += head ? 1.67f : 1.38f;
                int zone =
                    Vector2.DistanceSquared(at, new(0, 1.67f)) < .125f * .125f ? 0
                    : MathF.Abs(at.X) < .23f && at.Y is > 1.20f and < 1.56f ? 1
                    : MathF.Abs(at.X) < .18f && at.Y is > .92f and <= 1.20f ? 2
                    : MathF.Abs(at.X) < .18f && at.Y is > 0 and <= .92f ? 3
                    : -1;
                if (zone < 0)
                    continue;
                int damage = (int)(
                    g.Far.Evaluate(metres / 100)
                    * (
                        zone switch
                        {
                            0 => g.HeadDamage,
                            1 => g.Damage,
                            2 => g.Stomach,
                            _ => g.Legs,
                        }
                    )
                );
                int soaked = zone == 3 ? 0 : (int)MathF.Min(armour, (int)((100 - g.Armour) * damage / 100));
                armour -= soaked;
                health -= damage - soaked;
            }
            if (health < 1)
                return t;
            run++;
            t += g.Interval;
            if (--left == 0)
            {
                t += g.Pellets > 0 ? 1.5f : g.Reload;
                left = g.Magazine;
            }
            else if (run >= burst)
            {
                t += MathF.Max(0, (burst == 1 ? .22f : .26f) - g.Interval * .5f);
                run = 0;
            }
        }
        return Never;
    }

    /// <summary>The probability that the first player wins. Both lists of times must be sorted.</summary>
    public static float Wins(float[] a, float[] b)
    {
        double won = 0;
        int lo = 0,
            hi = 0;
        foreach (float t in a)
        {
            while (lo < b.Length && b[lo] < t)
                lo++;
            hi = Math.Max(hi, lo);
            while (hi < b.Length && b[hi] <= t)
                hi++;
            won += b.Length - hi + (hi - lo) * .5;
        }
        return (float)(won / a.Length / b.Length);
    }

    public static readonly (float metres, bool moving)[] Meetings = [(5, true), (10, true), (17, false), (27, false), (42, false)];

    /// <summary>Prints a table with the chances at each distance, the value of each gun, and the median time to kill.</summary>
    public static void Report(Gun[] guns, Skill[] skills)
    {
        var field = new[] { "M4", "AKR" };
        foreach (var skill in skills)
        {
            var times = new Dictionary<(string, int), float[]>();
            var jobs = guns.Select(g => (g, own: Assets.Load<GunParameters>($"Weapons/{g.Id}/{g.Id}")!))
                .SelectMany(gun => Enumerable.Range(0, Meetings.Length).Select(i => (gun.g, gun.own, i)))
                .ToArray();
            Parallel.ForEach(
                jobs,
                j =>
                {
                    var (metres, moving) = Meetings[j.i];
                    var t = Times(j.g, j.own, metres, skill, true, moving, skill == Skill.Steady ? Tries : Tries / 2);
                    lock (times)
                        times[(j.g.Id, j.i)] = t;
                }
            );
            float[] weight = [.16f, .28f, .28f, .18f, .10f];
            Console.WriteLine($"{skill.Name, -10} price   5m  10m  17m  27m  42m   all home value profit   median time to kill");
            float Kills(float w) => w / (1 - w);
            float basis = 0;
            foreach (var g in guns)
            {
                var w = Meetings.Select((_, i) => field.Average(f => Wins(times[(g.Id, i)], times[(f, i)]))).ToArray();
                float all = w.Select((v, i) => v * weight[i]).Sum();
                if (g.Price <= 200)
                    basis = basis > 0 ? basis : Kills((all + w.OrderDescending().Take(2).Average()) / 2);
                // A kill is worth 1900 to the team, and a bought weapon is lost in six of ten rounds. Players use a weapon where it is
                // good, so half of the weight is on its two best distances.
                float home = w.OrderDescending().Take(2).Average(),
                    value = (all + home) / 2;
                float profit = (Kills(value) - basis) * (1900 + g.Reward) - .6f * g.Price;
                Console.WriteLine(
                    $"{g.Id, -10}{g.Price, 6} {string.Concat(w.Select(v => $"{v * 100, 5:0}"))} {all * 100, 5:0} {home * 100, 4:0} {value * 100, 5:0} {profit, 6:0}   {string.Join(" ", Meetings.Select((_, i) => $"{times[(g.Id, i)][times[(g.Id, i)].Length / 2]:0.00}"))}"
                );
            }
        }
    }
}
