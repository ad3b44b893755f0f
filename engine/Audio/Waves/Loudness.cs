namespace Korvanth.Engine.Sounds;

/// <summary>The perceived loudness with K-weighting in LUFS.</summary>
public static class Loudness
{
    /// <summary>The loudest fifth of a second, which is how the ear perceives short sounds.</summary>
    public static double Strike(Wave wave) => Loudest(wave, 0.2);

    /// <summary>The whole length, for music and background sounds.</summary>
    public static double Whole(Wave wave) => Loudest(wave, wave.Seconds);

    public static Wave ToStrike(this Wave wave, double lufs) => wave.Decibels(lufs - Strike(wave));

    private static double Loudest(Wave wave, double window)
    {
        const int Block = Wave.Rate / 200;
        var blocks = new double[wave.Length / Block + 1];
        foreach (var samples in wave.Channels)
        {
            double x1 = 0,
                x2 = 0,
                y1 = 0,
                y2 = 0,
                z1 = 0,
                z2 = 0;
            for (var i = 0; i < samples.Length; i++)
            {
                var y =
                    1.53512485958697 * samples[i]
                    - 2.69169618940638 * x1
                    + 1.19839281085285 * x2
                    + 1.69065929318241 * y1
                    - 0.73248077421585 * y2;
                var z = y - 2 * y1 + y2 + 1.99004745483398 * z1 - 0.99007225036621 * z2;
                (x2, x1, y2, y1, z2, z1) = (x1, samples[i], y1, y, z1, z);
                blocks[i / Block] += z * z;
            }
        }

        var length = Math.Max(1, (int)(window * Wave.Rate / Block));
        double sum = 0,
            most = 0;
        for (var i = 0; i < blocks.Length; i++)
            most = Math.Max(most, sum += blocks[i] - (i >= length ? blocks[i - length] : 0));

        // A mono sound plays on both speakers.
        return -0.691 + 10 * Math.Log10((wave.IsStereo ? 1 : 2) * most / (window * Wave.Rate) + 1e-12);
    }
}
