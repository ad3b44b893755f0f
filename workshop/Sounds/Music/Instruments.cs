/*
 * Computes single notes as waves from a note's pitch, length, force and dice. Part.Find looks up
 * the public methods by name through reflection, so a method's name is the Voice in a song; it
 * must be unique, take a Note and return a Wave. Guitar gets its string from Pluck, while Pad,
 * Brass and Strings filter the same Ensemble. The dice belong to the part that plays, so one more
 * draw in an instrument also changes the timing and force of later notes.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>The instruments of the music. The sounds of the menu use some of them too, so that both fit together.</summary>
public static class Instruments
{
    /// <summary>A nylon-string guitar.</summary>
    public static Wave Guitar(Note note)
    {
        var (dice, pitch) = (note.Dice, note.Pitch);
        var period = Wave.Rate / pitch;
        // The weight of the previous sample in the loop's low-pass, which also delays low
        // frequencies by about that many samples. Soft and low notes get more of it.
        var dull = (0.34 - 0.16 * note.Force) * Math.Pow(150 / pitch, 0.4);
        // The loop must last one period, but the line holds only whole samples. The 0.4 keeps rest
        // between 0.4 and 1.4, which the all-pass filter adds: for 100.7 samples, whole is 100,
        // rest 0.7 and tune 0.3 / 1.7 = 0.18.
        var whole = (int)(period - dull - 0.4);
        var rest = period - dull - whole;
        var tune = (1 - rest) / (1 + rest);
        // The gain for one trip around the line. At 110 Hz the string falls by 60 dB in 3.4
        // seconds, which is 374 trips at 0.982 each; higher notes die sooner.
        var keep = Math.Pow(10, -3 * period / Wave.Rate / (3.4 * Math.Pow(110 / pitch, 0.35)));

        var wave = new Wave(note.Seconds + 0.09);
        var samples = wave.Channels[0];
        var line = Pluck(dice, whole, period * dice.Range(0.17, 0.24), note.Force);
        double last = 0,
            lastIn = 0,
            lastOut = 0;
        for (int i = 0, place = 0; i < samples.Length; i++)
        {
            var x = line[place];
            var soft = ((1 - dull) * x + dull * last) * keep;
            last = x;
            lastOut = tune * (soft - lastOut) + lastIn;
            lastIn = soft;
            line[place] = lastOut;
            samples[i] = (float)x;
            if (++place == whole)
                place = 0;
        }
        return wave.Bell(104, 4, 2)
            .Bell(208, 3, 2)
            .Bell(2700, 5, 0.7)
            .Mix(Tones.Noise(dice, 0.02).Shape(Curves.Hit(0.001, 0.003)).BandPass(1900, 1), 0, 0.02 * note.Force)
            .FadeOut(0.08);
    }

    /// <summary>
    /// Fills the string with a half-sine push and a little noise. A harder pluck has a shorter
    /// push, 0.25 ms at force 1 against 0.55 ms at 0, and so more high frequencies. The length must
    /// be at least 1, since Average throws on an empty array.
    /// </summary>
    private static double[] Pluck(Dice dice, int length, double from, double force)
    {
        var width = 0.00055 - 0.0003 * force;
        var push = new double[length];
        for (var i = 0; i < length; i++)
        {
            var t = (double)i / Wave.Rate;
            push[i] = (t < width ? Math.Sin(Math.PI * t / width) : 0) + 0.14 * force * (dice.Next() - 0.5);
        }
        var shift = (int)from;
        var middle = 0.0;
        // Subtracts a copy of the push that is shift samples late and wraps around. A shift of a
        // fifth of the length removes every fifth harmonic.
        var result = push.Select((x, i) => x - push[(i - shift + length) % length]).ToArray();
        middle = result.Average();
        return [.. result.Select(x => (x - middle) * (0.5 + force))];
    }

    public static Wave Bass(Note note)
    {
        var seconds = note.Seconds + 0.08;
        // The cutoff follows the pitch, so low and high notes keep the same harmonics: at 55 Hz
        // and force 1 it falls from 660 to 99 Hz.
        var open = Curves.Glide(note.Pitch * (5 + 7 * note.Force), note.Pitch * 1.8, 0.13);
        return Tones
            .Saw(seconds, note.Pitch / Wave.Rate)
            .LowPass(open, 0.8)
            .Gain(0.55)
            .Mix(Tones.Sine(seconds, note.Pitch), 0, 0.6)
            .Mix(Tones.Noise(note.Dice, 0.02).Shape(Curves.Hit(0.001, 0.004)).BandPass(900, 1), 0, 0.12 * note.Force)
            .Shape(Curves.Hit(0.004, 0.25, 1.6, 0.62))
            .Drive(1.4)
            .FadeOut(0.07)
            .Gain(0.4 + 0.6 * note.Force);
    }

    /// <summary>An electric piano. Hard notes have a bell-like attack.</summary>
    public static Wave Keys(Note note)
    {
        var (f, step) = (note.Pitch, 2 * Math.PI / Wave.Rate);
        // These phases grow with each call, so the function below needs exactly one call for each
        // sample, in order.
        double carrier = 0,
            body = 0,
            tine = 0;
        return Wave.Of(
                note.Seconds + 0.25,
                t =>
                {
                    carrier += f * step;
                    body += f * 1.001 * step;
                    tine += f * 14 * step;
                    var warmth = (0.4 + 1.5 * note.Force) * Math.Exp(-t / 0.5) + 0.15;
                    // The tine has 14 times the pitch, so it is left out from 900 Hz up, where it
                    // would reach 12600 Hz.
                    return Math.Sin(carrier + warmth * Math.Sin(body))
                        + 0.16 * note.Force * Math.Exp(-t / 0.07) * Math.Sin(tine) * (f < 900 ? 1 : 0);
                }
            )
            .HighPass(55)
            .Shape(Curves.Hit(0.003, 0.5, 2.4, 0.5))
            .FadeOut(0.22)
            .Gain(0.3 + 0.7 * note.Force);
    }

    public static Wave Marimba(Note note) =>
        Modes
            .Marimba.Ringing(1.1)
            .Strike(note.Dice, note.Pitch, 0.5 + 0.35 * note.Force)
            .Mix(Modes.Plank.Ringing(0.4).Strike(note.Dice, 1300, 0.7), 0, 0.14)
            .Gain(0.3 + 0.7 * note.Force);

    public static Wave Glass(Note note) =>
        (Modes.Glass.Ringing(3) with { Spread = 0.001 }).Strike(note.Dice, note.Pitch, 0.55).Gain(note.Force);

    /// <summary>A person who whistles. Only long notes have vibrato.</summary>
    public static Wave Whistle(Note note)
    {
        var seconds = note.Seconds + 0.05;
        var start = note.From > 0 ? note.From : note.Pitch * 0.955;
        var slide = note.From > 0 ? 0.02 : 0.03;
        var (speed, sway) = (note.Dice.Range(5.1, 5.7), note.Dice.Next());
        // The tone, its octave and the breath noise read this same curve, so they stay together.
        // Vibrato begins after 0.2 seconds and is full at 0.45.
        double Pitch(double t) =>
            (note.Pitch + (start - note.Pitch) * Math.Exp(-t / slide))
            * (1 + 0.0095 * Math.Clamp((t - 0.2) / 0.25, 0, 1) * Math.Sin(2 * Math.PI * (speed * t + sway)));

        var tone = Tones.Sine(seconds, Pitch);
        return tone.Mix(Tones.Sine(seconds, t => 2 * Pitch(t)), 0, 0.035)
            .Mix(Tones.Noise(note.Dice, seconds).BandPass(Pitch, 9), 0, 0.22)
            .Mix(Tones.Noise(note.Dice, seconds).BandPass(5200, 0.8), 0, 0.012)
            .FadeIn(note.From > 0 ? 0.012 : 0.035)
            .Shape(t => 0.82 + 0.18 * Math.Sin(Math.PI * Math.Min(1, t / Math.Min(seconds, 0.7))))
            .FadeOut(0.055)
            .Gain(0.4 + 0.6 * note.Force);
    }

    /// <summary>Many players who are slightly out of tune and time. Pads, stabs and strings use it.</summary>
    private static Wave Ensemble(Note note, double seconds, int players, double apart)
    {
        var wave = new Wave(seconds, 2);
        for (var i = 0; i < players; i++)
        {
            // Spreads the players evenly from -apart to +apart; of 5, the third is in tune. There
            // must be at least 2, because one would divide 0 by 0 and get NaN as its pitch.
            var step = note.Pitch * (1 + apart * (2.0 * i / (players - 1) - 1)) / Wave.Rate;
            var (speed, sway) = (note.Dice.Range(4.5, 6), note.Dice.Next());
            var player = Tones.Saw(seconds, step, t => 1 + 0.002 * Math.Sin(2 * Math.PI * (speed * t + sway)), note.Dice.Next());
            wave.Mix(player, 0, 1.0 / players, (i & 1) == 0 ? -0.7 : 0.7);
        }
        return wave;
    }

    /// <summary>
    /// Force has no effect on a pad. The added 0.9 seconds leave room for the long fade-out.
    /// </summary>
    public static Wave Pad(Note note)
    {
        var seconds = note.Seconds + 0.9;
        return Ensemble(note, seconds, 6, 0.0045)
            .LowPass(t => note.Pitch * 1.2 + 900 + 500 * Math.Sin(Math.PI * t / seconds), 0.6)
            .HighPass(160)
            .FadeIn(0.35)
            .FadeOut(0.85);
    }

    public static Wave Brass(Note note)
    {
        var seconds = note.Seconds + 0.1;
        var bright = 1500 + 6500 * note.Force;
        // The filter opens from the pitch within a few hundredths of a second, then settles at 45
        // % of bright: at force 1, 3600 Hz above the pitch.
        return Ensemble(note, seconds, 4, 0.0025)
            .LowPass(t => note.Pitch + bright * (1 - Math.Exp(-t / 0.035)) * (0.45 + 0.55 * Math.Exp(-t / 0.25)), 0.9)
            .Bell(1100, 3, 1)
            .HighPass(140)
            .FadeIn(0.018)
            .FadeOut(0.09)
            .Gain(0.4 + 0.6 * note.Force);
    }

    /// <summary>Strings with short strokes, for tense music.</summary>
    public static Wave Strings(Note note)
    {
        var seconds = note.Seconds + 0.12;
        // The bow noise is mixed in first, so it goes through the same filters as the players.
        return Ensemble(note, seconds, 5, 0.003)
            .Mix(Tones.Noise(note.Dice, seconds).BandPass(3000, 0.8).Shape(Curves.Hit(0.004, 0.03)), 0, 0.06)
            .LowPass(Curves.Glide(2500 + 7000 * note.Force, 1900, 0.12), 0.7)
            .Bell(480, 3, 1)
            .HighPass(150)
            .Shape(Curves.Hit(0.014, Math.Max(0.09, note.Seconds * 0.8)))
            .FadeOut(0.1)
            .Gain(0.4 + 0.6 * note.Force);
    }
}
