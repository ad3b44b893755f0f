using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// An explosion: the shock wave, fire, a deep thump, debris a little later, and the echo of the town. Size 1 is a hand grenade, 2.5 the
/// bomb.
/// </summary>
public sealed class Blast : SoundRecipe
{
    public double Size = 1;

    /// <summary>The share of high frequencies: high for a flash grenade, low for a large bomb.</summary>
    public double Bright = 0.4;

    /// <summary>How much debris falls, from 0 to 1.</summary>
    public double Rubble = 1;

    /// <summary>Decibels above the loudness of the group.</summary>
    public double Level;

    public override IEnumerable<SoundEvent> Events() =>
        [
            new(
                Path,
                "Blast",
                new Layer(3, Near)
                {
                    Level = Level,
                    By = SoundParameters.Distance,
                    Gain = Curve.Lines((0, 1), (20, 1), (60, 0)),
                },
                new Layer(2, Far)
                {
                    Level = Level - 2,
                    By = SoundParameters.Distance,
                    Gain = Curve.Lines((15, 0), (60, 1)),
                }
            ),
        ];

    private Wave Near(Dice dice)
    {
        var dry = Dry(dice);
        var wave = dry.Copy().Stereo();
        var outside = dry.HighPass(120);
        wave.Mix(Space.Courtyard.Answer(outside, 1.2), 0.004, 0.5);
        wave.Mix(Space.Streets.Answer(outside.LowPass(1800), 1.6 + Size * 0.5), 0.05, 0.55);
        if (Rubble > 0)
            wave.Mix(Space.Room.Answer(Debris(dice)).Mix(Debris(dice), 0, 0.7, dice.Range(-0.5, 0.5)), 0.11 + 0.1 * Size, 0.2 * Rubble);
        return wave.Compress(-16, 2.2, 0.012, 0.2, 5).Limit(0.96, 0.08);
    }

    /// <summary>From a distance, only low frequencies are left. They come late, and the echoes are as loud as the explosion.</summary>
    private Wave Far(Dice dice)
    {
        var dry = Dry(dice).LowPass(Curves.Glide(1500, 350, 0.3)).FadeIn(0.006);
        return dry.Copy().Stereo().Mix(Space.Streets.Answer(dry, 2.2), 0.03, 1.1).Mono().Limit(0.96);
    }

    private Wave Dry(Dice dice)
    {
        var length = 0.9 + 0.8 * Size;
        var (roll, sway) = (Curves.Wander(dice, length, (int)(length * 34)), Curves.Wander(dice, length, (int)(length * 9)));
        var front = Tones.Noise(dice, 0.25).Shape(Curves.Hit(0.0003, 0.006, 0.035, 0.4)).LowPass(Curves.Glide(17000, 2500, 0.02)).ToPeak(1);
        var fire = Tones
            .Noise(dice, length)
            .Shape(Curves.Hit(0.002, 0.045 * Size, 0.2 * Size, 0.4))
            .Shape(t => 0.35 + 0.65 * roll(t))
            .LowPass(Curves.Glide(3000 + 9000 * Bright, 420 + 600 * Bright, 0.06 * Size))
            .HighPass(170)
            .ToPeak(1);
        var chest = Tones
            .Noise(dice, length)
            .Shape(Curves.Hit(0.003, 0.07 * Size))
            .BandPass(Curves.Glide(330, 130 / Math.Sqrt(Size), 0.09 * Size), 0.7)
            .ToPeak(1);
        var rumble = Tones
            .Noise(dice, length)
            .LowPass(95, 0.9)
            .LowPass(140)
            .HighPass(28)
            .Shape(Curves.Hit(0.03, 0.2 * Size))
            .Shape(t => 0.4 + 0.6 * sway(t))
            .ToPeak(1);
        var drop = Tones
            .Sine(length, Curves.Glide(170 / Math.Sqrt(Size), 36, 0.05 * Size), 0.02)
            .Shape(Curves.Hit(0.002, 0.07 + 0.05 * Size));
        return new Wave(length)
            .Mix(front, 0, 0.8 + 0.6 * Bright)
            .Mix(fire, 0.001, 1.1)
            .Mix(chest, 0.001, 0.75)
            .Mix(rumble, 0.01, 0.3 * (1.2 - Bright))
            .Mix(drop, 0.002, 0.4 * (1.2 - Bright))
            .Drive(2.6)
            .FadeOut(length / 3)
            .ToPeak(0.95);
    }

    private Wave Debris(Dice dice) =>
        new Wave(0.5 + 0.7 * Size)
            .Mix(Pieces.Crumbs(dice, 0.45 + 0.6 * Size, 130, 1100, 0.004, 0.02), 0, 0.9)
            .Mix(Pieces.Crumbs(dice, 0.4 + 0.6 * Size, 260, 3100, 0.0016, 0), 0.04, 0.5);
}
