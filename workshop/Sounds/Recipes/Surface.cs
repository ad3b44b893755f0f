using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// A material of the ground and walls, from one row of numbers. Its steps, landings, bullet hits, knife hits and dropped things all follow
/// from them, so they sound alike.
/// </summary>
public sealed class Surface
{
    /// <summary>The value of "surface_type" for steps, knives and dropped things, or -1.</summary>
    public int Ground = -1;

    /// <summary>The value of "surface_type" for bullets, or -1.</summary>
    public int Target = -1;

    /// <summary>How the material rings: Stone, Plank, Plate, Glass or Skin, with its pitch and length.</summary>
    public Modes Voice = Modes.Stone;

    /// <summary>In Hz.</summary>
    public double Pitch = 900;

    /// <summary>The length of the ringing. 1 is the usual one.</summary>
    public double Ring = 1;

    /// <summary>How loud the ringing is, from 0 to 1.</summary>
    public double Tone = 0.5;

    /// <summary>How soft the surface is, from 0 for stone to 1 for deep snow.</summary>
    public double Soft;

    /// <summary>Loose grains on the surface: the amount, and the frequency in Hz and length in seconds of a grain.</summary>
    public double Loose = 0.3;
    public double LooseHz = 3200;
    public double Grain = 0.0015;

    /// <summary>The share of bullets that ricochet.</summary>
    public double Glancing;

    /// <summary>A step: the heel, the sole and the toes, in about a tenth of a second.</summary>
    public Wave Step(Dice dice, double weight = 1, double gear = 0.3)
    {
        var wave = new Wave(0.34);
        var roll = dice.Range(0.055, 0.085);
        wave.Mix(Touch(dice, 0.9 * weight, 0.55), 0, 1);
        wave.Mix(Touch(dice, 0.5 * weight, 0.7), roll, dice.Range(0.35, 0.6));
        wave.Mix(Crunch(dice, roll + 0.05), 0.004, Loose);
        if (gear > 0)
            wave.Mix(Pieces.Cloth(dice, 0.16), 0.01, 0.08 * gear)
                .Mix(Pieces.Clack(dice, dice.Near(3900, 0.2), 500, 0.2), dice.Range(0.02, 0.09), 0.045 * gear);
        return wave.ToPeak(1).Drive(2.4).Trim();
    }

    public Wave Jump(Dice dice) =>
        new Wave(0.35)
            .Mix(Touch(dice, 0.7, 0.6), 0.02, 0.6)
            .Mix(Crunch(dice, 0.09), 0, Loose * 1.2)
            .Mix(Pieces.Cloth(dice, 0.24), 0.02, 0.3)
            .Mix(Pieces.Swish(dice, 0.25, 250, 700), 0.03, 0.12);

    public Wave Land(Dice dice) =>
        new Wave(0.5)
            .Mix(Touch(dice, 1.5, 0.6), 0, 1)
            .Mix(Touch(dice, 1.2, 0.6), dice.Range(0.018, 0.035), 0.8)
            .Mix(Pieces.Thud(dice, 72, 0.045), 0, 0.7)
            .Mix(Crunch(dice, 0.18), 0.003, Loose * 1.5)
            .Mix(Pieces.Cloth(dice, 0.2), 0.02, 0.25)
            .Mix(Pieces.Clack(dice, 2600, 300, 0.3), 0.05, 0.14)
            .ToPeak(1)
            .Drive(1.8)
            .Trim();

    /// <summary>A bullet's impact: a very short tick, the ringing of the material, and falling debris.</summary>
    public Wave Bullet(Dice dice)
    {
        var wave = new Wave(0.5);
        wave.Mix(Tones.Noise(dice, 0.06).Shape(Curves.Hit(0.0001, 0.003, 0.012 + 0.01 * Soft, 0.25)).LowPass(15000 - 11000 * Soft), 0, 1);
        wave.Mix(Voice.Ringing(Ring * 0.6).Strike(dice, dice.Near(Pitch * 1.4, 0.12), 0.95 - 0.5 * Soft), 0.0004, 0.35 + 0.65 * Tone);
        wave.Mix(Pieces.Thud(dice, 230 - 70 * Soft, 0.012 + 0.01 * Soft), 0, 0.75);
        wave.Mix(Pieces.Thud(dice, 620 - 300 * Soft, 0.006 + 0.008 * Soft), 0.0005, 0.6);
        wave.Mix(Pieces.Crumbs(dice, 0.45, 700 * (0.3 + Loose), LooseHz, Grain), 0.004, 0.16 + 0.25 * Loose);
        if (dice.Chance(Glancing))
            wave.Mix(Ricochet(dice), 0.004, 0.09);
        return wave.ToPeak(1).Drive(2.2).Trim();
    }

    /// <summary>The hit of a knife: the ringing blade over the sound of the material.</summary>
    public Wave Blade(Dice dice) =>
        new Wave(0.4)
            .Mix(Modes.Plate.Ringing(0.9 - 0.7 * Soft).Strike(dice, 2900, 0.95 - 0.3 * Soft), 0, 0.5)
            .Mix(Touch(dice, 0.8, 0.95), 0, 0.9)
            .Mix(Pieces.Scrape(dice, 0.07, 4200 - 2000 * Soft, 2600 - 1400 * Soft), 0.003, 0.3)
            .Mix(Pieces.Crumbs(dice, 0.2, 300 * Loose, LooseHz), 0, 0.15)
            .ToPeak(1)
            .Drive(2);

    /// <summary>A grenade or a gun that falls to the ground.</summary>
    public Wave Drop(Dice dice, double metal, double weight) =>
        new Wave(0.45)
            .Mix(Pieces.Clack(dice, metal, weight, 0.9), 0, 0.75 * (1 - 0.6 * Soft))
            .Mix(Touch(dice, 1.1, 0.85), 0, 0.9)
            .Mix(Crunch(dice, 0.08), 0.002, Loose)
            .ToPeak(1)
            .Drive(2)
            .Trim();

    // The first contact: a thump, then the material. Soft surfaces sound duller.
    private Wave Touch(Dice dice, double weight, double hard)
    {
        var wave = new Wave(0.3);
        wave.Mix(Pieces.Thud(dice, dice.Near(120 / Math.Sqrt(weight), 0.08), 0.007 + 0.005 * weight), 0, 0.7 * Math.Min(1, weight));
        wave.Mix(Voice.Ringing(Ring).Strike(dice, dice.Near(Pitch, 0.1), hard * (1 - 0.6 * Soft)), 0.0006, Tone);
        wave.Mix(
            Tones
                .Noise(dice, 0.06)
                .Shape(Curves.Hit(0.0004 + 0.004 * Soft, 0.004 + 0.012 * Soft))
                .LowPass(6500 - 4600 * Soft)
                .HighPass(350),
            0,
            0.65
        );
        return wave;
    }

    // Loose grains under the sole, first under the heel, then under the toes.
    private Wave Crunch(Dice dice, double seconds)
    {
        var (heel, toe) = (Curves.Swell(seconds * 0.18, seconds * 0.13), Curves.Swell(seconds * 0.68, seconds * 0.17));
        return Grains
            .Cloud(
                dice,
                seconds + 0.06,
                t => (700 + 1500 * Soft) * (heel(t) + 0.8 * toe(t)),
                () =>
                    Tones
                        .Noise(dice, Grain * 7)
                        .Shape(Curves.Hit(Grain * 0.15, Grain))
                        .BandPass(LooseHz * dice.Range(0.5, 1.9), 1.3)
                        .ToPeak(1)
            )
            .ToPeak(1);
    }

    // A ricochet: a tone that falls by about a fifth.
    private static Wave Ricochet(Dice dice)
    {
        var (start, seconds) = (dice.Range(2400, 3800), dice.Range(0.25, 0.4));
        return Tones
            .Sine(seconds, t => start * Math.Exp(-t * 1.5) * (1 + 0.02 * Math.Sin(2 * Math.PI * 62 * t)))
            .Mix(Tones.Noise(dice, seconds).BandPass(t => start * 1.02 * Math.Exp(-t * 1.5), 9).ToPeak(1), 0, 1.6)
            .Shape(Curves.Hit(0.01, seconds * 0.3))
            .FadeOut(0.05);
    }
}
