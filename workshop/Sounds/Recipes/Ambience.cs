/*
 * Renders the background of a level as one sound event with two looped layers: Bed, and Gusts,
 * whose volume follows the wind. Spread adds lasting sounds such as noise and insects, and Scatter
 * places single calls at random times. Both skip an amount of 0 without drawing from the dice, so
 * switching one sound on changes the random values of those after it in the same layer. Sounds are
 * crossfaded or wrapped around at the end to hide the seam of the loop.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// The background sound of a level as a seamless loop. Amounts are from 0 to 1. The parameter "wind" controls the wind. Animals are far
/// away, so that nobody takes them for a player.
/// </summary>
public sealed class Ambience : SoundRecipe
{
    /// <summary>The length of the loop in seconds.</summary>
    public double Seconds = 32;

    // How much there is of each sound, from 0 to 1.
    public double Town,
        Leaves,
        Flags,
        Sparrows,
        Swifts,
        Cicadas,
        Crickets,
        Owl,
        Hum;
    /// <summary>
    /// Scales the whole layer of gusts, with its leaves and flags: at 0.5 the gain runs from 0.06
    /// to 0.5, and at 0 the layer is silent.
    /// </summary>
    public double Wind = 1;

    /// <summary>Decibels above the loudness of the group.</summary>
    public double Level;

    public override IEnumerable<SoundEvent> Events() =>
        [
            new(
                Path,
                "Ambience",
                new Layer(1, Bed) { Loops = true, Level = Level },
                new Layer(1, Gusts)
                {
                    Loops = true,
                    Level = Level - 1,
                    By = SoundParameters.Wind,
                    Gain = Curve.Lines((0, 0.12 * Wind), (1, Wind)),
                }
            )
            {
                EndsAt = SoundParameters.Exit + ":1",
                Fade = 1.5,
            },
        ];

    private Wave Bed(Dice dice)
    {
        var bed = new Wave(Seconds, 2);
        Spread(bed, Town, -35, () => Tones.PinkNoise(dice, Seconds + 1).LowPass(420).LowPass(900).HighPass(90));
        Spread(bed, Hum, -35, () => Tones.Noise(dice, Seconds + 1).LowPass(160).Mix(Tones.Sine(Seconds + 1, 100), 0, 0.02));
        Spread(bed, Cicadas, -41, () => Cicada(dice));
        Spread(bed, Crickets, -44, () => Cricket(dice));

        // The calls have their own wave because only they echo. The echo is mixed in with a higher
        // gain than the calls, and its tail runs on at the start of the loop.
        var calls = new Wave(Seconds, 2);
        Scatter(calls, dice, Sparrows, -27, 26, () => Sparrow(dice));
        Scatter(calls, dice, Swifts, -31, 7, () => Swift(dice));
        Scatter(calls, dice, Owl, -32, 2, () => Hoot(dice));
        return bed.Mix(calls, 0, 0.6).MixAround(Space.Streets.Answer(calls, 1.5), 0, 0.9);
    }

    private Wave Gusts(Dice dice)
    {
        var wind = new Wave(Seconds, 2);
        for (var side = -1; side <= 1; side += 2)
        {
            // Each side has its own gusts. Force moves pitch and loudness together: at 0 the air
            // is at 220 Hz with a gain of 0.25, at 1 at 640 Hz with 1.25.
            var force = Curves.Wander(dice, Seconds, 11);
            var air = Tones
                .PinkNoise(dice, Seconds + 1)
                .BandPass(t => 220 + 420 * force(t), 0.9)
                .HighPass(110)
                .Shape(t => 0.25 + force(t) * force(t));
            // The cube keeps the leaves for strong gusts: half the force gives an eighth of the
            // gain.
            var leaves = Tones.Noise(dice, Seconds + 1).BandPass(t => 3200 + 1800 * force(t), 0.6).Shape(t => Math.Pow(force(t), 3));
            wind.Mix(air.Looped(Seconds), 0, 0.5, side * 0.8).Mix(leaves.Looped(Seconds), 0, 0.06 * Leaves, side * 0.6);
        }
        // The flags come after the wind has its level, so they don't change it. ToStrike must work
        // on wind itself, because wind is what returns.
        Scatter(wind.ToStrike(-30), dice, Flags, -33, 60, () => Pieces.Cloth(dice, dice.Range(0.08, 0.2), 0.35));
        return wind;
    }

    // Adds a different recording for each ear, which sounds wide. They are a second too long, for the crossfade at the end of the loop.
    private void Spread(Wave bed, double amount, double lufs, Func<Wave> make)
    {
        // The amount is applied after the levelling, so 1 means the given LUFS and 0.5 is 6 dB
        // less.
        if (amount > 0)
            bed.Mix(make().Looped(Seconds).ToStrike(lufs), 0, amount, -0.9).Mix(make().Looped(Seconds).ToStrike(lufs), 0, amount, 0.9);
    }

    private void Scatter(Wave on, Dice dice, double amount, double lufs, int count, Func<Wave> make)
    {
        if (amount <= 0)
            return;

        // The sounds are levelled as a group, so loud and soft ones keep their distance. The
        // amount changes their loudness, not their count.
        var all = new Wave(Seconds, 2);
        for (var i = 0; i < count; i++)
            all.MixAround(make(), dice.Range(0, Seconds), dice.Range(0.25, 1), dice.Range(-0.95, 0.95));
        on.Mix(all.ToStrike(lufs), 0, amount);
    }

    private static Wave Sparrow(Dice dice)
    {
        var wave = new Wave(0.1);
        var voice = dice.Range(3300, 4700);
        // A fraction counts as one more chirp: 3.2 gives 4. The gaps are longer than the longest
        // chirp, so chirps don't overlap.
        for (double at = 0, left = dice.Range(1, 5); left > 0; left--, at += dice.Range(0.09, 0.2))
        {
            var (length, bend) = (dice.Range(0.035, 0.08), dice.Range(-0.25, 0.35));
            wave.Mix(
                Tones
                    .Sine(length, t => voice * (1 + bend * Math.Sin(Math.PI * t / length) + 0.03 * Math.Sin(2 * Math.PI * 95 * t)))
                    .Shape(t => Math.Pow(Math.Sin(Math.PI * t / length), 0.7)),
                at,
                dice.Range(0.5, 1)
            );
        }
        return wave.LowPass(7000);
    }

    /// <summary>Swifts that fly around the roofs on summer evenings. Their high calls come and go.</summary>
    private static Wave Swift(Dice dice)
    {
        var (length, voice) = (dice.Range(0.7, 1.4), dice.Range(5200, 6300));
        // The call falls from 1.04 to 0.95 of its voice, from 6240 to 5700 Hz for a voice of 6000,
        // with a fast trill on top.
        return Tones
            .Sine(length, t => voice * (1.04 - 0.09 * t / length + 0.025 * Math.Sin(2 * Math.PI * 118 * t)))
            .Shape(t => Math.Pow(Math.Sin(Math.PI * t / length), 2) * (0.6 + 0.4 * Math.Sin(2 * Math.PI * 59 * t)));
    }

    private static Wave Hoot(Dice dice)
    {
        var wave = new Wave(2.2);
        // The start and length of each hoot. The last one ends at 1.77 seconds, inside the wave.
        foreach (var (at, length) in (ReadOnlySpan<(double, double)>)[(0, 0.42), (0.95, 0.16), (1.22, 0.55)])
            wave.Mix(
                Tones
                    .Sine(length, t => 372 * (1 + 0.04 * Math.Sin(Math.PI * t / length)))
                    .Mix(Tones.Noise(dice, length).BandPass(372, 8), 0, 0.3)
                    .Shape(t => Math.Sin(Math.PI * t / length)),
                at
            );
        return wave;
    }

    private Wave Cicada(Dice dice)
    {
        // Spread calls this once for each ear, so left and right differ in swell, pitch and pulse
        // rate.
        var (swell, rate) = (Curves.Wander(dice, Seconds, 7), dice.Range(78, 96));
        return Tones
            .Noise(dice, Seconds + 1)
            .BandPass(dice.Range(4700, 5900), 5)
            .Shape(t => (0.25 + 0.75 * swell(t)) * Math.Pow(0.5 + 0.5 * Math.Sin(2 * Math.PI * rate * t), 2));
    }

    private Wave Cricket(Dice dice)
    {
        var (voice, beat, start) = (dice.Range(4100, 4600), dice.Range(0.42, 0.56), dice.Next());
        return Tones
            .Sine(Seconds + 1, voice)
            .Shape(t =>
            {
                // Place runs from 0 to 1 in each beat. With a beat of 0.5 seconds, three pulses
                // fill the first 0.16 seconds and silence the rest.
                var place = (t / beat + start) % 1;
                return place < 0.32 ? Math.Pow(Math.Sin(Math.PI * place / 0.32 * 3), 2) * 0.4 : 0;
            });
    }
}
