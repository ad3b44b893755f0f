/*
 * Synthesizes looping sounds for places in a level. Events pairs each name with a method that
 * computes its wave from a Dice, and Spot fills in the settings that most of them share. Because
 * the waves repeat, their lengths are chosen so that the end meets the beginning, through whole
 * cycles, silence or fades.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>Sounds that come from a place in the level. They fade with the distance.</summary>
public sealed class Spots : SoundRecipe
{
    /// <summary>
    /// Motor is written out because its gain follows WallSpeed, from silence at 0 to full at 1, and
    /// its Fade is shorter.
    /// </summary>
    public override IEnumerable<SoundEvent> Events() =>
        [
            Spot("/Clock", Clock, 0),
            Spot("/Flies", Flies, -3),
            Spot("/Pigeons", Pigeons, 0),
            Spot("/Fan", Fan, 0),
            new(
                Path + "/Motor",
                "Spot",
                new Layer(1, Motor)
                {
                    Loops = true,
                    By = SoundParameters.WallSpeed,
                    Gain = Curve.Lines((0, 0), (1, 1)),
                }
            )
            {
                EndsAt = SoundParameters.Exit + ":1",
                Fade = 0.4,
            },
        ];

    private SoundEvent Spot(string name, Func<Dice, Wave> make, double level) =>
        new(Path + name, "Spot", new Layer(1, make) { Loops = true, Level = level }) { EndsAt = SoundParameters.Exit + ":1", Fade = 0.8 };

    private static Wave Clock(Dice dice)
    {
        var wave = new Wave(4);
        // Ticks start at 0.1, 1.1, 2.1 and 3.1 s. Their even number keeps high and low alternating
        // across the loop.
        for (var i = 0; i < 4; i++)
            wave.MixAround(Drums.Tick(new Note(dice, i % 2 == 0 ? 1320 : 1110, 0.1, 0.7)), i + 0.1);
        return wave;
    }

    private static Wave Flies(Dice dice)
    {
        const double Seconds = 12;
        var wave = new Wave(Seconds);
        for (var i = 0; i < 3; i++)
        {
            // Each fly wanders on its own in loudness and pitch. Cubing the loudness below turns
            // 0.5 into 0.125, so a fly is heard mainly at its peaks.
            var (near, effort) = (Curves.Wander(dice, Seconds, 17), Curves.Wander(dice, Seconds, 29));
            var voice = dice.Range(165, 215);
            wave.Mix(
                Tones
                    .Saw(Seconds, voice / Wave.Rate, t => 0.9 + 0.25 * effort(t))
                    .BandPass(1100, 0.7)
                    .LowPass(4500)
                    .Shape(t => Math.Pow(near(t), 3)),
                0,
                0.5
            );
        }
        // The short fades hide the jump where the loop restarts.
        return wave.FadeIn(0.05).FadeOut(0.05);
    }

    private static Wave Pigeons(Dice dice)
    {
        var wave = new Wave(16);
        // Each call has three syllables. The last ends at 13.1 + 0.74 + 0.26 = 14.1 s, within the
        // 16 s.
        foreach (
            var (at, voice) in (ReadOnlySpan<(double, double)>)[(0.5, 440), (1.9, 440), (6.2, 405), (7.5, 405), (8.8, 405), (13.1, 455)]
        )
        foreach (
            var (after, length, up) in (ReadOnlySpan<(double, double, double)>)[(0, 0.18, 0.96), (0.24, 0.42, 1.06), (0.74, 0.26, 0.94)]
        )
            wave.Mix(
                Tones
                    .Sine(length, t => voice * up * (1 + 0.05 * Math.Sin(Math.PI * t / length)))
                    .Mix(Tones.Noise(dice, length).BandPass(voice, 7), 0, 0.4)
                    .Shape(t => Math.Sin(Math.PI * t / length) * (0.75 + 0.25 * Math.Sin(2 * Math.PI * 24 * t))),
                at + after,
                dice.Range(0.5, 1)
            );
        return wave;
    }

    /// <summary>A sliding wall: an electric motor and wheels on rails.</summary>
    private static Wave Motor(Dice dice)
    {
        // The two saws beat once per second. In 3 s they complete 288 and 291 cycles, so both line
        // up at the loop.
        var wave = Tones.Saw(3.5, 96.0 / Wave.Rate).Mix(Tones.Saw(3.5, 97.0 / Wave.Rate)).LowPass(700).Gain(0.4).Looped(3);
        // The last clack is at 2.875 s. One at 3 s would fall on the first of the next round.
        for (var t = 0.0; t < 2.9; t += 0.125)
            wave.MixAround(Pieces.Clack(dice, 1400, 210, 0.3), t, 0.2);
        return wave;
    }

    private static Wave Fan(Dice dice)
    {
        const double Seconds = 6;
        // In 6 s the 11 Hz flutter makes 66 cycles and the 110 Hz hum 660.
        return Tones
            .PinkNoise(dice, Seconds + 1)
            .LowPass(900)
            .Shape(t => 0.8 + 0.2 * Math.Sin(2 * Math.PI * 11 * t))
            .Mix(Tones.Sine(Seconds + 1, 110), 0, 0.02)
            .Looped(Seconds);
    }
}
