/*
 * Filters every channel in place with one recursion, whose memory is s1 and s2, and mixes the
 * output from the input, a band-pass and a low-pass. The public methods only choose the mixing
 * weights, the damping and the frequency. Fixed frequencies end in Run, changing ones in Sweep,
 * which renews its coefficients on the way. Each call starts from silence, so filtering a sound in
 * pieces differs from filtering it whole.
 */
namespace Korvanth.Engine.Sounds;

/// <summary>Second-order filters that remain stable while their frequency changes.</summary>
public static class Filters
{
    public static Wave LowPass(this Wave wave, double frequency, double q = 0.7) => wave.Pass(frequency, q, 0, 0, 1);

    /// <summary>
    /// Input minus damped band-pass minus low-pass leaves the high frequencies.
    /// </summary>
    public static Wave HighPass(this Wave wave, double frequency, double q = 0.7) => wave.Pass(frequency, q, 1, -1, -1);

    /// <summary>Keeps the level at the centre frequency, whatever the width.</summary>
    public static Wave BandPass(this Wave wave, double frequency, double q) => wave.Pass(frequency, q, 0, 1, 0);

    public static Wave LowPass(this Wave wave, Func<double, double> frequency, double q = 0.7) => wave.Sweep(frequency, q, 0, 0, 1);

    public static Wave BandPass(this Wave wave, Func<double, double> frequency, double q) => wave.Sweep(frequency, q, 0, 1, 0);

    public static Wave Bell(this Wave wave, double frequency, double db, double q = 0.8)
    {
        // At the centre v1 is the input divided by the damping, so the gain is 1 + (a * a - 1) = a
        // * a. For 6 dB, a is about 1.41 and the gain about 2.
        var a = Math.Pow(10, db / 40);
        return wave.Run(Math.Tan(Math.PI * Limit(frequency) / Wave.Rate), 1 / (q * a), 1, (a * a - 1) / (q * a), 0);
    }

    public static Wave HighShelf(this Wave wave, double frequency, double db)
    {
        // Low frequencies pass at a * a + (1 - a * a) = 1, while the highest keep only the input
        // weight a * a, which is the requested gain.
        var a = Math.Pow(10, db / 40);
        return wave.Run(Math.Tan(Math.PI * Limit(frequency) / Wave.Rate) * Math.Sqrt(a), 1.4, a * a, 1.4 * (1 - a) * a, 1 - a * a);
    }

    /// <summary>
    /// The tangent in the callers grows without bound towards half the sample rate, so 22080 Hz is
    /// the upper end.
    /// </summary>
    private static double Limit(double frequency) => Math.Clamp(frequency, 5, 0.46 * Wave.Rate);

    // The output is a sum of the input, the band-pass and the low-pass, where band-pass and input can be scaled by the damping k.
    private static Wave Pass(this Wave wave, double frequency, double q, double input, double band, double low) =>
        wave.Run(Math.Tan(Math.PI * Limit(frequency) / Wave.Rate), 1 / q, input, band / q, low);

    private static Wave Run(this Wave wave, double g, double k, double input, double band, double low)
    {
        var a1 = 1 / (1 + g * (g + k));
        var (a2, a3) = (g * a1, g * g * a1);
        foreach (var samples in wave.Channels)
        {
            double s1 = 0,
                s2 = 0;
            for (var i = 0; i < samples.Length; i++)
            {
                var x = samples[i] - s2;
                var v1 = a1 * s1 + a2 * x;
                var v2 = s2 + a2 * s1 + a3 * x;
                s1 = 2 * v1 - s1;
                s2 = 2 * v2 - s2;
                samples[i] = (float)(input * samples[i] + band * v1 + low * v2);
            }
        }
        return wave;
    }

    private static Wave Sweep(this Wave wave, Func<double, double> frequency, double q, double input, double band, double low)
    {
        const int Stride = 16;
        var k = 1 / q;
        foreach (var samples in wave.Channels)
        {
            double s1 = 0,
                s2 = 0,
                a1 = 0,
                a2 = 0,
                a3 = 0;
            for (var i = 0; i < samples.Length; i++)
            {
                if (i % Stride == 0)
                {
                    // This also runs at sample 0, so the zero coefficients are never used. The
                    // function is asked again for each channel and must depend only on the time if
                    // both are to match.
                    var g = Math.Tan(Math.PI * Limit(frequency((double)i / Wave.Rate)) / Wave.Rate);
                    a1 = 1 / (1 + g * (g + k));
                    (a2, a3) = (g * a1, g * g * a1);
                }
                var x = samples[i] - s2;
                var v1 = a1 * s1 + a2 * x;
                var v2 = s2 + a2 * s1 + a3 * x;
                s1 = 2 * v1 - s1;
                s2 = 2 * v2 - s2;
                samples[i] = (float)(input * samples[i] + band * k * v1 + low * v2);
            }
        }
        return wave;
    }
}
