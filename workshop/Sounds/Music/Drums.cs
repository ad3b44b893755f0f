/*
 * Renders one drum hit per call as a Wave: noise, tones or struck modes are shaped, filtered and
 * mixed, and the note's force usually sets the final gain. Bongo, Tom and Tick read the note's
 * pitch, and Rise its length. Random values come from the note's dice, and the two hats and the
 * crash share Metal as their source.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>The drums. Only the bongos and the tom use the pitch of a note.</summary>
public static class Drums
{
    /// <summary>
    /// The click is mixed in after Drive and so stays undistorted. ToPeak brings it back to full
    /// level after the filter, which makes 0.4 its real peak.
    /// </summary>
    public static Wave Kick(Note n) =>
        Tones
            .Sine(0.34, Curves.Glide(235, 50, 0.017), 0.02)
            .Shape(Curves.Hit(0.001, 0.03, 0.085, 0.6))
            .Drive(1.7)
            .Mix(Tones.Noise(n.Dice, 0.03).Shape(Curves.Hit(0.0002, 0.0035)).BandPass(3200, 0.6).ToPeak(1), 0, 0.4)
            .FadeOut(0.1)
            .Gain(0.3 + 0.7 * n.Force);

    /// <summary>
    /// Unlike the kick's click, both layers are mixed before Drive and distorted together. Gain
    /// comes last, so force changes the loudness but not the amount of distortion.
    /// </summary>
    public static Wave Snare(Note n) =>
        new Wave(0.34)
            .Mix(Modes.Skin.Ringing(0.2).Strike(n.Dice, 196, 0.6), 0, 0.7)
            .Mix(
                Tones.Noise(n.Dice, 0.32).Shape(Curves.Hit(0.0008, 0.025, 0.075, 0.45)).HighPass(1300).LowPass(10500).FadeOut(0.1),
                0,
                0.85
            )
            .Drive(1.5)
            .Gain(0.25 + 0.75 * n.Force);

    public static Wave Rim(Note n) =>
        new Wave(0.12)
            .Mix(Modes.Plank.Strike(n.Dice, 820, 0.9), 0, 1)
            .Mix(Tones.Noise(n.Dice, 0.03).Shape(Curves.Hit(0.0001, 0.002)).HighPass(1800), 0, 0.4)
            .Gain(0.25 + 0.75 * n.Force);

    /// <summary>Several people who clap, not quite at the same time.</summary>
    public static Wave Clap(Note n)
    {
        // Two channels, because each clap gets its own position between left and right. Mix
        // changes the wave itself, so its result can be ignored in the loop.
        var wave = new Wave(0.28, 2);
        for (var i = 0; i < 5; i++)
            wave.Mix(
                Tones
                    .Noise(n.Dice, 0.16)
                    .Shape(Curves.Hit(0.0004, 0.005, 0.028, 0.3))
                    .BandPass(n.Dice.Range(950, 1750), 1.1)
                    .Mix(Modes.Stone.Strike(n.Dice, n.Dice.Range(900, 1300), 0.8), 0, 0.12),
                n.Dice.Range(0, 0.016),
                0.6,
                n.Dice.Range(-0.7, 0.7)
            );
        return wave.Drive(1.3).Gain(0.25 + 0.75 * n.Force);
    }

    /// <summary>
    /// The squared sine swells and dies away within 0.075 s, and Min holds it at its end so that no
    /// second swell begins. Force counts twice: at 0.5 the level is 0.8 * 0.6 = 0.48, at 0 it is
    /// 0.12.
    /// </summary>
    public static Wave Shaker(Note n) =>
        Tones
            .Noise(n.Dice, 0.11)
            .Shape(t => Math.Pow(Math.Sin(Math.PI * Math.Min(1, t / 0.075)), 2) * (0.6 + 0.4 * n.Force))
            .BandPass(n.Dice.Near(6800, 0.06), 1.1)
            .Gain(0.2 + 0.8 * n.Force);

    public static Wave Hat(Note n) => Metal(n.Dice, 0.09, 0.016 + 0.012 * n.Force).Gain(0.2 + 0.8 * n.Force);

    public static Wave OpenHat(Note n) => Metal(n.Dice, 0.42, 0.11).Gain(0.2 + 0.8 * n.Force);

    /// <summary>
    /// Has no lowest gain, so a force of 0 is silent, while a hat would still sound at 0.2.
    /// </summary>
    public static Wave Crash(Note n) =>
        Metal(n.Dice, 2.6, 0.62)
            .HighPass(2500)
            .Mix(Tones.Noise(n.Dice, 2.6).HighPass(3500).Shape(Curves.Hit(0.004, 0.5)), 0, 0.35)
            .FadeOut(0.6)
            .Gain(n.Force);

    /// <summary>Rising noise before a new part of a song.</summary>
    public static Wave Rise(Note n) =>
        Tones
            .Noise(n.Dice, n.Seconds)
            .BandPass(t => 1200 + 5500 * t / n.Seconds, 0.6)
            .Shape(t => Math.Pow(t / n.Seconds, 2.6))
            .FadeOut(0.03);

    /// <summary>
    /// Six square waves without a common harmonic series, plus noise. Five of the six lie below the
    /// 7000 Hz filter, so mainly their overtones remain. ToPeak comes last to give callers a peak
    /// of 1, whatever the filter took away.
    /// </summary>
    private static Wave Metal(Dice dice, double seconds, double decay)
    {
        var wave = new Wave(seconds);
        foreach (var f in (ReadOnlySpan<double>)[2050, 3040, 3695, 5220, 5400, 8000])
            wave.Mix(Tones.Square(seconds, f / Wave.Rate, 0.5, dice.Next()), 0, 0.16);
        return wave.Mix(Tones.Noise(dice, seconds), 0, 0.4).HighPass(7000, 0.9).Shape(Curves.Hit(0.0006, decay)).ToPeak(1);
    }

    /// <summary>
    /// Force goes into the strike itself, from 0.45 to 0.85, as well as into the gain.
    /// </summary>
    public static Wave Bongo(Note n) =>
        Modes
            .Skin.Ringing(0.55)
            .Strike(n.Dice, n.Pitch, 0.45 + 0.4 * n.Force)
            .Mix(Tones.Noise(n.Dice, 0.03).Shape(Curves.Hit(0.0003, 0.004)).BandPass(2300, 0.8), 0, 0.25)
            .Gain(0.2 + 0.8 * n.Force);

    /// <summary>A large, low drum for decisive moments.</summary>
    public static Wave Tom(Note n) =>
        Tones
            .Sine(0.6, Curves.Glide(n.Pitch * 2.3, n.Pitch, 0.022), 0.02)
            .Shape(Curves.Hit(0.0015, 0.04, 0.13, 0.5))
            .Mix(Tones.Noise(n.Dice, 0.25).Shape(Curves.Hit(0.0008, 0.022)).LowPass(2600).ToPeak(1), 0, 0.5)
            .Mix(Modes.Skin.Ringing(0.6).Strike(n.Dice, n.Pitch * 2, 0.5), 0, 0.3)
            .Drive(1.6)
            .FadeOut(0.2)
            .Gain(0.3 + 0.7 * n.Force);

    /// <summary>A dry wooden tick for clocks and countdowns.</summary>
    public static Wave Tick(Note n) => Modes.Plank.Ringing(0.7).Strike(n.Dice, n.Pitch, 0.95).Gain(0.3 + 0.7 * n.Force);
}
