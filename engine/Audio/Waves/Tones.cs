/*
 * Generates mono sounds sample by sample. Noise, PinkNoise and Sine pass a function to Wave.Of,
 * which calls it once per sample in order; the last two need this, because their functions update
 * captured variables. Saw runs its own loop, and Square is the difference of two saws. Phases
 * count in cycles, so 1 is a full turn.
 */
namespace Korvanth.Engine.Sounds;

/// <summary>Noise and oscillators. Their frequencies can change over time.</summary>
public static class Tones
{
    public static Wave Noise(Dice dice, double seconds) => Wave.Of(seconds, _ => 2 * dice.Next() - 1);

    /// <summary>Noise that falls by 3 dB per octave, like weather and crowds.</summary>
    public static Wave PinkNoise(Dice dice, double seconds)
    {
        double a = 0,
            b = 0,
            c = 0;
        return Wave.Of(
            seconds,
            _ =>
            {
                var white = 2 * dice.Next() - 1;
                a = 0.99765 * a + white * 0.0990460;
                b = 0.96300 * b + white * 0.2965164;
                c = 0.57000 * c + white * 1.0526913;
                return 0.25 * (a + b + c + white * 0.1848);
            }
        );
    }

    public static Wave Sine(double seconds, double frequency, double phase = 0) => Sine(seconds, _ => frequency, phase);

    public static Wave Sine(double seconds, Func<double, double> frequency, double phase = 0)
    {
        // The function adds a step before it reads the phase, so one step is taken off here and
        // sample 0 lands on the given phase.
        phase -= frequency(0) / Wave.Rate;
        return Wave.Of(seconds, t => Math.Sin(2 * Math.PI * (phase += frequency(t) / Wave.Rate)));
    }

    /// <summary>
    /// A sawtooth with rounded corners, which avoids aliasing at high notes. The step is the frequency as a share of the sample rate.
    /// </summary>
    public static Wave Saw(double seconds, double step, Func<double, double>? sway = null, double phase = 0)
    {
        var wave = new Wave(seconds);
        var samples = wave.Channels[0];
        var now = step;
        for (var i = 0; i < samples.Length; i++)
        {
            if (sway != null && (i & 63) == 0)
                now = step * sway((double)i / Wave.Rate);
            phase += now;
            // One subtraction is enough only while the step stays below 1.
            if (phase >= 1)
                phase -= 1;
            samples[i] = (float)(2 * phase - 1 - Corner(phase, now));
        }
        return wave;
    }

    /// <summary>
    /// The saws differ by -2 * width or 2 - 2 * width, so a width of 0.5 gives -1 and 1, and other
    /// widths still average zero.
    /// </summary>
    public static Wave Square(double seconds, double step, double width = 0.5, double phase = 0) =>
        Saw(seconds, step, null, phase).Mix(Saw(seconds, step, null, (phase + width) % 1), 0, -1);

    /// <summary>
    /// Spreads the jump from 1 to -1 over one step on either side. At phase 0 it returns -1, so the
    /// saw gives -1 + 1 = 0, and just before phase 1 it approaches 1, which leads to 0 as well.
    /// </summary>
    private static double Corner(double phase, double step)
    {
        if (phase < step)
        {
            phase /= step;
            return phase + phase - phase * phase - 1;
        }
        if (phase > 1 - step)
        {
            phase = (phase - 1) / step;
            return phase * phase + phase + phase + 1;
        }
        return 0;
    }
}
