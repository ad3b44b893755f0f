using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>Small sounds of which many others consist. Each has a peak of about 1.</summary>
public static class Pieces
{
    /// <summary>Two metal parts that hit each other: a tick, a short ringing and a thump.</summary>
    public static Wave Clack(Dice dice, double metal, double weight, double ring = 0.4)
    {
        var wave = new Wave(0.16);
        wave.Mix(Modes.Plate.Ringing(ring).Strike(dice, dice.Near(metal, 0.04), 0.85), 0, 0.7);
        wave.Mix(Modes.Bar.Ringing(ring * 0.7).Strike(dice, dice.Near(metal * 0.53, 0.04), 0.7), dice.Range(0.0008, 0.002), 0.5);
        wave.Mix(Thud(dice, weight, 0.006), 0, 0.6);
        wave.Mix(Tones.Noise(dice, 0.02).Shape(Curves.Hit(0.0001, 0.0018)).HighPass(1500), 0, 0.7);
        return wave.Drive(1.6).ToPeak(1);
    }

    /// <summary>A dull thump without a pitch. It varies each time.</summary>
    public static Wave Thud(Dice dice, double frequency, double decay)
    {
        var tone = Tones.Sine(decay * 7, Curves.Glide(dice.Near(frequency * 2, 0.06), dice.Near(frequency, 0.06), decay * 0.4), 0.03);
        return Tones
            .Noise(dice, decay * 7)
            .LowPass(frequency * 2.2, 0.9)
            .HighPass(frequency * 0.5)
            .ToPeak(1)
            .Mix(tone, 0, 0.5)
            .Shape(Curves.Hit(0.0008, decay))
            .ToPeak(1);
    }

    /// <summary>Metal or stone that scrapes over something rough.</summary>
    public static Wave Scrape(Dice dice, double seconds, double from, double to)
    {
        var rough = Curves.Wander(dice, seconds, (int)(seconds * 700) + 2);
        return Tones
            .Noise(dice, seconds)
            .Shape(t => Math.Pow(rough(t), 2) * Math.Sin(Math.PI * Math.Min(1, t / seconds)))
            .BandPass(t => from + (to - from) * t / seconds, 1.6)
            .ToPeak(1);
    }

    /// <summary>The rustling of sleeves, straps and pouches.</summary>
    public static Wave Cloth(Dice dice, double seconds, double bright = 1)
    {
        var folds = Curves.Wander(dice, seconds, (int)(seconds * 70) + 3);
        return Tones
            .PinkNoise(dice, seconds)
            .Shape(t => Math.Pow(folds(t), 2.5) * Math.Sin(Math.PI * Math.Min(1, t / seconds)))
            .HighPass(500)
            .LowPass(5200 * bright)
            .ToPeak(1);
    }

    /// <summary>A whoosh. It gets louder and softer with the speed of the movement.</summary>
    public static Wave Swish(Dice dice, double seconds, double low, double high, double middle = 0.45)
    {
        var speed = Curves.Swell(seconds * middle, seconds * 0.17);
        return Tones
            .Noise(dice, seconds)
            .BandPass(t => low + (high - low) * speed(t), 1.3)
            .Shape(t => Math.Pow(speed(t), 1.4))
            .FadeIn(0.01)
            .FadeOut(0.03)
            .ToPeak(1);
    }

    /// <summary>Crumbs, splinters or gravel: short grains around a frequency, which get rarer.</summary>
    public static Wave Crumbs(Dice dice, double seconds, double perSecond, double frequency, double grain = 0.002, double delay = 0.01) =>
        Grains
            .Cloud(
                dice,
                seconds,
                t => t < delay ? 0 : perSecond * Math.Exp((delay - t) / (seconds * 0.28)),
                () =>
                    Tones
                        .Noise(dice, grain * 7)
                        .Shape(Curves.Hit(grain * 0.1, grain * dice.Range(0.5, 1.3)))
                        .BandPass(frequency * dice.Range(0.6, 1.7), 1.5)
                        .ToPeak(1)
            )
            .Shape(t => Math.Exp(-t / (seconds * 0.25)))
            .ToPeak(1);
}
