/*
 * Builds grenade, bomb and ear-ringing sounds out of short synthesised layers. Events ties a path
 * and a mix group to the methods below, which get a Dice for their random variation and return a
 * finished Wave. Those methods place pieces from Pieces, Modes and Tones on an empty Wave by start
 * time in seconds and loudness, so the offsets carry the story of each movement. Beep is shared by
 * the keys, the arming signal, the countdown and its final run.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>The sounds of grenades before they explode, of the bomb, and of defusing it.</summary>
public sealed class Devices : SoundRecipe
{
    public override IEnumerable<SoundEvent> Events() =>
        [
            .. Pair("/Draw", "Handling", 2, Draw),
            .. Pair("/Grenade/Pin", "Handling", 2, Pin),
            .. Pair("/Grenade/Throw", "Swing", 3, Throw),
            new(Path + "/Grenade/Smoke", "Smoke", new Layer(2, SmokePop), new Layer(2, SmokeHiss) { Level = -7 }),
            Event("/Grenade/EarRinging", "EarRinging", 1, EarRinging),
            .. Pair("/Bomb/Key", "Handling", 3, d => Beep(d, d.Pick(1480, 1661.2, 1975.5), 0.05)),
            .. Pair("/Bomb/Armed", "Handling", 1, Armed, 4),
            .. Pair("/Bomb/Cut", "Handling", 3, Cut, 2),
            .. Pair("/Bomb/Screws", "Handling", 3, Screws, 2),
            // Each "element" is a step of the countdown with its own interval. The last one is 9.
            new(
                Path + "/Bomb/Beep",
                "Bomb",
                new Layer(1, d => Beep(d, 1975.5)) { By = SoundParameters.Element, Gain = Curve.Lines((8.5, 1), (8.6, 0)) },
                new Layer(1, Last) { Level = 2 }.When(SoundParameters.Element, 9)
            )
            {
                // Here the interval follows the countdown step: a second at step 0, 0.34 at step
                // 4, 0.15 just before 9. At step 9 it leaps to 30 seconds, so that the 1.6 seconds
                // of Last are not started again over themselves. The gain curve above has silenced
                // the ordinary beep by then.
                EveryBy = SoundParameters.Element,
                Every = Curve.Lines((0, 1), (1, 0.8), (2, 0.62), (3, 0.46), (4, 0.34), (5, 0.25), (6, 0.18), (8.9, 0.15), (9, 30)),
                EndsAt = "stop:1",
            },
        ];

    /// <summary>A grenade is taken out of its pouch.</summary>
    private static Wave Draw(Dice dice) =>
        new Wave(0.4)
            .Mix(Pieces.Clack(dice, 1500, 300, 0.4), 0, 0.35)
            .Mix(Pieces.Cloth(dice, 0.2), 0.02, 0.7)
            .Mix(Modes.Bar.Ringing(0.6).Strike(dice, 2500, 0.6), 0.17, 0.25)
            .Mix(Pieces.Thud(dice, 190, 0.02), 0.18, 0.5);

    /// <summary>
    /// The ring and the clack come at 0.055, just before the scrape of 0.06 seconds ends, so the
    /// pin is heard to slide and then snap free.
    /// </summary>
    private static Wave Pin(Dice dice) =>
        new Wave(0.4)
            .Mix(Pieces.Scrape(dice, 0.06, 3000, 5200), 0, 0.4)
            .Mix(Modes.Bar.Ringing(1.3).Strike(dice, 4300, 0.9), 0.055, 0.55)
            .Mix(Pieces.Clack(dice, 3300, 480, 0.3), 0.056, 0.6);

    private static Wave Throw(Dice dice) =>
        new Wave(0.4)
            .Mix(Pieces.Cloth(dice, 0.24), 0, 0.5)
            .Mix(Pieces.Swish(dice, 0.28, 260, 1100), 0.03, 0.8)
            .Mix(Modes.Bar.Ringing(0.9).Strike(dice, 3700, 0.8), 0.12, 0.2);

    /// <summary>
    /// All three parts start at 0 and fuse into one bang: thump, metal click and a burst of noise
    /// whose band glides down from 4200 to 1800 Hz.
    /// </summary>
    private static Wave SmokePop(Dice dice) =>
        new Wave(0.5)
            .Mix(Pieces.Thud(dice, 110, 0.03), 0, 1)
            .Mix(Pieces.Clack(dice, 1700, 300, 0.6), 0, 0.5)
            .Mix(Tones.Noise(dice, 0.4).Shape(Curves.Hit(0.002, 0.07)).BandPass(Curves.Glide(4200, 1800, 0.1), 0.8), 0, 0.7);

    private static Wave SmokeHiss(Dice dice)
    {
        // One pressure curve drives both pitch and loudness, so the hiss gets duller as it gets
        // weaker. The band lies at 4700 Hz at the peak after 0.15 seconds, 3530 Hz at 2.2 seconds
        // and 2100 Hz at the end. Both curves span the 4.2 seconds of the noise; change the
        // lengths together.
        var (pressure, flutter) = (Curves.Lines((0, 0), (0.15, 1), (2.2, 0.55), (4.2, 0)), Curves.Wander(dice, 4.2, 260));
        return Tones
            .Noise(dice, 4.2)
            .BandPass(t => 2100 + 2600 * pressure(t), 0.7)
            .Shape(t => pressure(t) * (0.7 + 0.3 * flutter(t)))
            .ToPeak(0.8);
    }

    /// <summary>The ringing in the ears after a flash: three high tones close to each other, which fade.</summary>
    private static Wave EarRinging(Dice dice)
    {
        const double Seconds = 5.5;
        var wave = new Wave(Seconds, 2);
        // Dividing by the frequency keeps high tones softer: 3951 Hz gets 0.23, 7902 Hz half of
        // that. The two lowest tones are only 12 Hz apart and sit on opposite sides.
        foreach (var (hz, pan) in (ReadOnlySpan<(double, double)>)[(3951, -0.6), (3963, 0.6), (5274, 0), (7902, 0.2)])
            wave.Mix(Tones.Sine(Seconds, hz, dice.Next()), 0, 900 / hz, pan);
        // After 5.5 seconds the exponential is still at about 0.026, so the fade-out is needed to
        // end without a click.
        return wave.Shape(t => Math.Min(1, t / 0.05) * Math.Exp(-t / 1.5)).FadeOut(1.5);
    }

    /// <summary>A beep of the bomb. It has many overtones, because the direction of a pure tone is hard to hear.</summary>
    private static Wave Beep(Dice dice, double hz, double seconds = 0.07) =>
        new Wave(0.2)
            .Mix(
                Tones
                    .Square(seconds, hz / Wave.Rate, 0.4)
                    .Mix(Tones.Sine(seconds, hz), 0, 0.6)
                    .LowPass(9000)
                    .Bell(hz, 3, 2)
                    .FadeIn(0.0015)
                    .FadeOut(0.012),
                0,
                0.5
            )
            .Mix(Tones.Noise(dice, 0.01).Shape(Curves.Hit(0.0001, 0.0012)).HighPass(2000), 0, 0.2);

    /// <summary>The last moments before the explosion: the beeps merge and rise.</summary>
    private static Wave Last(Dice dice)
    {
        var wave = new Wave(1.6);
        // Each beep starts one gap after the previous one, at 0, 0.1, 0.193 and so on. The gap
        // shrinks by 7 percent until it stays at 0.035, while the pitch climbs from 1975.5 to
        // about 3370 Hz over 31 beeps. A beep fills at most 70 percent of its gap, and the last
        // one starts before 1.5, so it fits into the wave.
        for (var (at, gap, hz) = (0.0, 0.1, 1975.5); at < 1.5; at += gap, gap = Math.Max(0.035, gap * 0.93), hz *= 1.018)
            wave.Mix(Beep(dice, hz, Math.Min(0.05, gap * 0.7)), at);
        return wave;
    }

    private static Wave Armed(Dice dice) =>
        new Wave(0.7)
            .Mix(Pieces.Clack(dice, 1500, 190, 0.6), 0, 0.9)
            .Mix(Beep(dice, 1480, 0.06), 0.13, 0.7)
            .Mix(Beep(dice, 1975.5, 0.16), 0.22, 0.7);

    /// <summary>Pliers that cut a wire.</summary>
    private static Wave Cut(Dice dice) =>
        new Wave(0.35)
            .Mix(Pieces.Scrape(dice, 0.09, 1900, 2700), 0, 0.35)
            .Mix(Pieces.Clack(dice, 3400, 420, 0.3), 0.088, 1)
            .Mix(Modes.Bar.Ringing(1.1).Strike(dice, 2100, 0.6), 0.09, 0.2);

    private static Wave Screws(Dice dice)
    {
        var wave = new Wave(0.9);
        // Seven clicks of a ratchet, 45 ms apart and growing from 0.35 to 0.65. The jitter of up
        // to 6 ms is far below the step, so their order holds.
        for (var i = 0; i < 7; i++)
            wave.Mix(Pieces.Clack(dice, dice.Near(4100, 0.06), 700, 0.2), i * 0.045 + dice.Range(0, 0.006), 0.35 + 0.05 * i);
        return wave.Mix(Pieces.Scrape(dice, 0.3, 2200, 3000), 0, 0.25).Mix(Pieces.Clack(dice, 2300, 260, 0.4), 0.42, 0.7);
    }
}
