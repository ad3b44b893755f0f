/*
 * Evens out the volume of a sound in place and returns it for chaining. Both methods measure each
 * sample by PeakAt and turn their times into a share per sample by Follow. Compress follows the
 * level forwards, whereas Limit first plans its gains backwards and then applies them forwards.
 */
namespace Korvanth.Engine.Sounds;

public static class Dynamics
{
    /// <summary>Reduces the volume above the threshold. Both channels have the same gain, which keeps the direction of the sound.</summary>
    public static Wave Compress(this Wave wave, double thresholdDb, double ratio, double attack, double release, double makeUpDb = 0)
    {
        var (rise, fall) = (Follow(attack), Follow(release));
        double level = 0;
        for (var i = 0; i < wave.Length; i++)
        {
            var peak = PeakAt(wave, i);
            level += (peak - level) * (peak > level ? rise : fall);
            // The tiny addend keeps silence finite. A level of -8 dB with a threshold of -20 and a
            // ratio of 4 is 12 dB over, so the gain falls by 9 dB.
            var over = Math.Max(0, 20 * Math.Log10(level + 1e-9) - thresholdDb);
            var gain = (float)Math.Pow(10, (makeUpDb - over * (1 - 1 / ratio)) / 20);
            foreach (var samples in wave.Channels)
                samples[i] *= gain;
        }
        return wave;
    }

    /// <summary>Limits the peaks. It looks 1.5 ms ahead, so that the gain is reduced in time.</summary>
    public static Wave Limit(this Wave wave, double ceiling = 0.89, double release = 0.06)
    {
        const int Ahead = 72;
        var fall = Follow(release);
        var gains = new double[wave.Length];
        double held = 1;
        for (var i = wave.Length - 1; i >= 0; i--)
        {
            var need = Math.Min(1, ceiling / Math.Max(1e-9, PeakAt(wave, i)));
            // Going backwards the gain climbs to 1, which is a ramp down before the peak when
            // played. From 0.5 this takes about 50 samples.
            held = Math.Min(need, held + (1 - held) / Ahead + 0.5 / Ahead);
            gains[i] = held;
        }
        double gain = 1;
        for (var i = 0; i < wave.Length; i++)
        {
            // The planned gain is an upper bound, so the slow recovery cannot lift a peak over the
            // ceiling.
            gain = Math.Min(gains[i], gain + (1 - gain) * fall);
            foreach (var samples in wave.Channels)
                samples[i] *= (float)gain;
        }
        return wave;
    }

    private static double PeakAt(Wave wave, int i) => Math.Max(Math.Abs(wave.Channels[0][i]), Math.Abs(wave.Channels[^1][i]));

    private static double Follow(double seconds) => 1 - Math.Exp(-1 / (seconds * Wave.Rate));
}
