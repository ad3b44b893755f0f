namespace Korvanth.Engine.Sounds;

/// <summary>Clouds of many small sounds: debris, gravel, snow, leaves, rain, crackle.</summary>
public static class Grains
{
    /// <param name="density">Grains a second at each moment.</param>
    /// <param name="grain">Makes one grain; called for a few different ones that the cloud then repeats at random levels.</param>
    public static Wave Cloud(Dice dice, double seconds, Func<double, double> density, Func<Wave> grain, int kinds = 12, int channels = 1)
    {
        var stock = Enumerable.Range(0, kinds).Select(_ => grain()).ToArray();
        var cloud = new Wave(seconds, channels);
        for (double t = 0; t < seconds; )
        {
            var rate = density(t);
            if (rate < 1)
            {
                t += 0.005;
                continue;
            }

            t -= Math.Log(1 - dice.Next()) / rate;
            var piece = stock[(int)(dice.Next() * kinds)];
            if (t + piece.Seconds < seconds)
                cloud.Mix(piece, t, Math.Pow(dice.Next(), 2) * dice.Sign(), dice.Range(-0.8, 0.8));
        }
        return cloud;
    }
}
