/*
 * Checks the sound tables against the loaded events, the gun table and the recordings themselves.
 * Each test creates a Client first and then walks from SoundTable to rows, events and layers;
 * SetOf leads from a layer to its takes. SpectrumOf and Power turn takes into levels for comparing
 * rifles, while FaultsOf inspects the raw samples of one take. Two of the tests collect all
 * problems before they fail, so that one run lists everything.
 */
using Korvanth.Engine.Sounds;
using Korvanth.Workshop.Balance;

namespace Korvanth.Tests.Workshop;

public class SoundTests
{
    private static readonly string[] _banks = ["Weapons", "World", "Interface", "Menu"];

    /// <summary>The game sets these parameters for every event of the kind, even if an event ignores them.</summary>
    [Theory]
    [InlineData("Weapons/*/Shot ShotAround", "stop_burst critical_ammo")]
    [InlineData("Weapons/*/Shells", "stop_burst")]
    [InlineData("Weapons/*/Aim AimAround", "scope_stop")]
    [InlineData("Weapons/*/Body Head BodyAround HeadAround", "damage")]
    [InlineData("World/Steps/*/Step Land Jump", "surface_type team_enemy")]
    [InlineData("World/Impact/Bullet Blade", "surface_type")]
    [InlineData("World/*/Drop DropAround", "surface_type velocity")]
    [InlineData("Player/*/Body Head", "helmet damage")]
    [InlineData("Gear/Bomb/Beep", "element stop")]
    [InlineData("Rank/Counting", "ui-mm-step stop_burst")]
    [InlineData("Menu/Theme", "controller search stop")]
    [InlineData("Menu/Inspect BattlePass", "controller")]
    [InlineData("Match/Loading Pause Tension", "controller")]
    [InlineData("Match/Contest", "contest_progress exit")]
    [InlineData("Match/Flag", "flag@state flag@music@off")]
    [InlineData("Ambience/Town Indoors Night", "wind exit")]
    [InlineData("Ambience/Clock Flies Pigeons Fan Radio", "exit")]
    [InlineData("Ambience/Motor", "wall_speed exit")]
    [InlineData("SERVICE_Silence", "")]
    public void Sounds_have_the_parameters_of_their_type(string events, string parameters)
    {
        using var client = new Client();
        // The banks come first because the check below reads the loaded data of each event.
        foreach (var bank in _banks)
            Audio.LoadBank(bank);
        var ends = events[(events.LastIndexOf('/') + 1)..].Split(' ');
        var start = events[..(events.LastIndexOf('/') + 1)].Split('*')[0];
        var found = Assets
            .LoadAll<SoundTable>("")
            .SelectMany(t => t.Rows)
            .SelectMany(r => r.Events)
            .Select(e => e.Path["event:/".Length..])
            .Where(p => p.StartsWith(start, StringComparison.Ordinal) && ends.Contains(p[(p.LastIndexOf('/') + 1)..]))
            .Distinct()
            .ToArray();
        // With a star, one match is enough. Without one, there must be at least as many events as
        // names, so that a missing event can't go unnoticed.
        Assert.True(found.Length >= (events.Contains('*') ? 1 : ends.Length), $"{events}: only {string.Join(", ", found)}");
        // Four parameters are required of every event in addition to the listed ones. Names are
        // separated by spaces, so @ stands for a space within a name: "flag@state" is looked up as
        // "flag state".
        var unknown =
            from path in found
            from name in parameters
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Concat(["team_enemy", "obstruction", "room", "distance"])
            where !Audio.GetEvent("event:/" + path).Loaded!.Has(Parameters.Find(name.Replace('@', ' ')))
            select $"{path} lacks {name}";
        Faults.AssertNone(unknown);
    }

    [Fact]
    public void The_sound_of_bursts_matches_the_fire_rate_of_guns()
    {
        using var client = new Client();
        var guns = Assets.LoadAll<SoundTable>("").SelectMany(t => t.Rows).Select(r => r.Recipe).OfType<Korvanth.Workshop.Sounds.Gun>();
        // The last part of the path is the gun's key in the table. The path is in both tuples only
        // so that a failure shows which gun is meant.
        foreach (var gun in guns)
            Assert.Equal((gun.Path, (double)GunTable.Load().Find(gun.Path.Split('/')[^1])!.Rate), (gun.Path, gun.Rate));
    }

    [Fact]
    public void The_rifles_of_both_sides_can_be_told_apart_by_ear()
    {
        using var client = new Client();
        // Maps the id of each rifle to its team, for filtering the events and for splitting them
        // into sides.
        var rifles = GunTable.Load().Guns.Where(g => g.Kind is "Rifle" or "SightedRifle").ToDictionary(g => g.Id, g => g.Team);
        // The part before "ShotAround" in the path is the gun. The layer's index is kept so that
        // only corresponding layers are compared.
        var heard = Assets
            .LoadAll<SoundTable>("")
            .SelectMany(t => t.Rows)
            .SelectMany(r => r.Events.SelectMany(e => e.Layers.Select((l, i) => (Path: e.Path.Split('/'), Layer: i, Set: r.SetOf(l)))))
            .Where(s => s.Path[^1] == "ShotAround" && rifles.ContainsKey(s.Path[^2]))
            .Select(s => (Gun: s.Path[^2], s.Layer, Sound: SpectrumOf(s.Set.Get())))
            .ToArray();
        Assert.NotEmpty(heard);
        foreach (var guard in heard.Where(h => rifles[h.Gun] == "Ct"))
        foreach (var raider in heard.Where(h => rifles[h.Gun] == "Tr" && h.Layer == guard.Layer))
        {
            // The root mean square of the differences in dB. If half of the values are 3 dB higher
            // and half 3 dB lower, the result is 3.
            var apart = Math.Sqrt(guard.Sound.Zip(raider.Sound, (a, b) => (a - b) * (a - b)).Average());
            Assert.True(apart > 2.7, $"{guard.Gun} and {raider.Gun} differ by {apart:0.0} dB, and so do two shots of one rifle");
        }
    }

    /// <summary>The mean level of all takes in 15 bands of half an octave, at the start of a shot, after 40 and after 130 ms.</summary>
    private static double[] SpectrumOf(IReadOnlyList<Take> takes)
    {
        const int bands = 15,
            tones = 6;
        // One row of bands for each of the three time windows: index 17 is window 1, band 2, which
        // begins at 126 Hz.
        var levels = new double[3 * bands];
        foreach (var take in takes)
            for (var i = 0; i < levels.Length; i++)
            {
                var (from, length) = (i / bands) switch
                {
                    0 => (0, 2048),
                    1 => (2048, 4096),
                    _ => (6144, 8192),
                };
                // A tiny start value keeps the logarithm finite for silence; it then gives -90 dB.
                var power = 1e-9;
                // Samples six tones spread evenly across the band, since a single one could fall
                // into a gap. Band 0 runs from 63 to 89 Hz, and its first tone is at about 64.8
                // Hz.
                for (var tone = 0; tone < tones; tone++)
                    power += Power(take, from, length, 63 * Math.Pow(2, (i % bands + (tone + 0.5) / tones) / 2));
                levels[i] += 10 * Math.Log10(power) / takes.Count;
            }
        var mean = levels.Average();
        // Subtracting the mean removes the overall loudness, so only the character of the sound
        // counts. The floor of -30 dB stops nearly empty bands from dominating the comparison.
        return [.. levels.Select(level => Math.Max(level - mean, -30))];
    }

    /// <summary>
    /// The power at a single frequency, as one term of a Fourier transform of the first channel. It
    /// isn't divided by the length, so results are only comparable between windows of equal length.
    /// </summary>
    private static double Power(Take take, int from, int length, double pitch)
    {
        double real = 0,
            imaginary = 0;
        for (var i = 0; i < length; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau * pitch * i / Wave.Rate);
            // The weight falls smoothly from 1 at the start of the window over 0.5 in the middle
            // to nearly 0 at the end. This keeps the attack of the shot and avoids a hard cut.
            var sample = take.At(from + i, 0) * (0.5 + 0.5 * Math.Cos(Math.PI * i / length));
            real += sample * cos;
            imaginary += sample * sin;
        }
        return real * real + imaginary * imaginary;
    }

    /// <summary>Finds audible errors: clicks, gaps in loops, and silence.</summary>
    [Fact]
    public void No_recording_has_clicks_a_seam_or_silence()
    {
        using var client = new Client();
        var faults = new List<string>();
        var sets = Assets
            .LoadAll<SoundTable>("")
            .SelectMany(t => t.Rows)
            .SelectMany(r => r.Events.SelectMany(e => e.Layers.Select(l => (Event: e, Layer: l, Set: r.SetOf(l)))));
        // A set shared by several layers is examined once and reported under the first event that
        // uses it. The Silence group is left out because near silence counts as a fault here.
        Parallel.ForEach(
            sets.Where(s => s.Event.Group != "Silence").DistinctBy(s => s.Set).ToArray(),
            s =>
            {
                var takes = s.Set.Get();
                // Several takes or channels often have the same fault, so equal messages are
                // merged.
                var found = takes.SelectMany(t => FaultsOf(t, s.Layer.Loops)).Distinct().ToList();
                if (takes.Max(t => t.Loudness) - takes.Min(t => t.Loudness) is > 9 and var apart)
                    found.Add($"its takes differ by {apart:0} dB");
                // The list is shared by parallel workers and isn't thread-safe.
                lock (faults)
                    faults.AddRange(found.Select(f => $"{s.Event.Path}: {f}"));
            }
        );
        // Sorted because the workers finish in a different order each time.
        Assert.True(faults.Count == 0, string.Join('\n', faults.Order()));
    }

    private static IEnumerable<string> FaultsOf(Take take, bool loops)
    {
        for (var channel = 0; channel < take.Channels; channel++)
        {
            double sum = 0,
                steps = 0;
            // Starts at 1 because each step needs the sample before it. The mean step tells how
            // lively the sound is.
            for (var i = 1; i < take.Length; i++)
            {
                sum += take.At(i, channel);
                steps += Math.Abs(take.At(i, channel) - take.At(i - 1, channel));
            }
            if (Math.Abs(sum / take.Length) > 0.01)
                yield return $"a constant offset of {sum / take.Length:0.000}";

            var seam = Math.Abs(take.At(0, channel) - take.At(take.Length - 1, channel));
            // A loop jumps from its last sample to its first. Lively sounds hide a larger jump:
            // with a mean step of 0.005, 0.02 + 0.06 = 0.08 is allowed.
            if (loops && seam > 0.02 + 12 * steps / take.Length)
                yield return $"a seam of {seam:0.00}";
            // A sound that plays once must have faded to nearly zero, or the sudden stop is heard
            // as a click.
            if (!loops && Math.Abs(take.At(take.Length - 1, channel)) > 0.004)
                yield return "it ends with a click";
            if (!loops && Math.Abs(take.At(0, channel)) > 0.5)
                yield return "it begins with a jump";
        }
        if (take.Loudness < -45)
            yield return $"nearly silent ({take.Loudness:0} LUFS at full level)";
        if (take.Seconds < 0.02)
            yield return "shorter than 20 ms";
    }
}
