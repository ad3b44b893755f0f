using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Balance;

namespace Korvanth.Tools;

/// <summary>
/// Simulates fights between two players. Each weapon is used in the way that suits the distance best: at the head or the chest, with
/// continuous fire, bursts or single shots, with or without its sight.
/// </summary>
internal static class Duel
{
    private const int Tries = 1500;

    /// <summary>Where players meet, and the share of fights at that distance.</summary>
    private static readonly (float Metres, bool IsMoving, float Share)[] _meetings =
    [
        (5, true, .16f),
        (10, true, .28f),
        (17, false, .28f),
        (27, false, .18f),
        (42, false, .10f),
    ];

    /// <summary>Prints a table with the chances at each distance, the value of each gun, and the median time to kill.</summary>
    public static void Report(Gun[] guns, Skill[] skills)
    {
        var parameters = guns.ToDictionary(gun => gun.Id, gun => Assets.Load<GunParameters>($"Weapons/{gun.Id}/{gun.Id}")!);
        foreach (var skill in skills)
        {
            var times = guns.AsParallel()
                .Select(gun => (gun.Id, ToKill: TimesToKill(gun, parameters[gun.Id], skill)))
                .ToDictionary(gun => gun.Id, gun => gun.ToKill);
            float[][][] usualGuns = [times["M4"], times["AKR"]];
            Console.WriteLine($"{skill.Name, -10} price   5m  10m  17m  27m  42m   all home value profit   median time to kill");
            float cheapGun = 0;
            foreach (var gun in guns)
            {
                var own = times[gun.Id];
                var chances = own.Select((t, i) => usualGuns.Average(usual => ChanceToWin(t, usual[i]))).ToArray();
                // Players use a weapon where it is good, so half of the weight is on its two best distances.
                float all = chances.Select((chance, i) => chance * _meetings[i].Share).Sum(),
                    home = chances.OrderDescending().Take(2).Average(),
                    value = (all + home) / 2,
                    kills = value / (1 - value);
                if (gun.Price <= 200 && cheapGun == 0)
                    cheapGun = kills;
                // A kill is worth 1900 to the team, and a bought weapon is lost in six of ten rounds.
                float profit = (kills - cheapGun) * (1900 + gun.Reward) - .6f * gun.Price;
                var percentages = string.Concat(chances.Select(chance => $"{chance * 100, 5:0}"));
                var medians = string.Join(" ", own.Select(t => $"{t[t.Length / 2]:0.00}"));
                Console.WriteLine(
                    $"{gun.Id, -10}{gun.Price, 6} {percentages} {all * 100, 5:0} {home * 100, 4:0} {value * 100, 5:0} {profit, 6:0}   {medians}"
                );
            }
        }
    }

    /// <summary>For each distance, the sorted times of many attacks.</summary>
    private static float[][] TimesToKill(Gun gun, GunParameters parameters, Skill skill)
    {
        int[] bursts = gun.Rate < 250 ? [99] : [99, 5, 3, 1];
        bool[] sights = gun.Sight == "Default" ? [false] : [false, true];
        var ways =
            from atHead in new[] { false, true }
            from burst in bursts
            from withSight in sights
            select new WayToShoot(atHead, burst, withSight);
        return
        [
            .. _meetings.Select(meeting => ways.Select(way => Times(way, meeting.Metres, meeting.IsMoving)).MinBy(Mean)!.Order().ToArray()),
        ];

        float[] Times(WayToShoot way, float metres, bool isMoving)
        {
            var dice = new Random(7);
            var times = new float[skill == Skill.Steady ? Tries : Tries / 2];
            for (int i = 0; i < times.Length; i++)
                times[i] = new Attack(gun, parameters, skill, way, metres, isMoving, dice).TimeToKill();
            return times;
        }

        // Very long times count as 2.5 s.
        static float Mean(float[] times) => times.Average(time => MathF.Min(time, 2.5f));
    }

    /// <summary>The probability that the first player wins. Both lists of times must be sorted.</summary>
    private static float ChanceToWin(float[] own, float[] others)
    {
        double won = 0;
        int faster = 0,
            notSlower = 0;
        foreach (float time in own)
        {
            while (faster < others.Length && others[faster] < time)
                faster++;
            notSlower = Math.Max(notSlower, faster);
            while (notSlower < others.Length && others[notSlower] <= time)
                notSlower++;
            won += others.Length - notSlower + (notSlower - faster) * .5;
        }
        return (float)(won / own.Length / others.Length);
    }
}
